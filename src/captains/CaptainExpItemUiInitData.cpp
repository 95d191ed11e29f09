/*
 * Takes over the captain, who must not be null, then reads his experience through the member,
 * since the parameter is already moved from.
 */
#include "captains/CaptainExpItemUiInitData.h"

#include "captains/Captain.h"

CaptainExpItemUiInitData::CaptainExpItemUiInitData(std::shared_ptr<Captain> fed)
    : captain(std::move(fed)), exp(captain->CurExp()) {}
