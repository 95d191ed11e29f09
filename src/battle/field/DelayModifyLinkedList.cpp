/*
 * Logs the warning for an item that Update lists twice.
 */
#include "battle/field/DelayModifyLinkedList.h"

#include "core/log/Debug.h"

void GameLogic::Detail::WarnOfRepeatedItem() {
    CommonUtility::Debug::LogWarning("Already added Node!!!?????");
}
