/*
 * Slides an object sideways as the defender's value changes: 0.75 on a width of 400 gives x =
 * -100.
 */
#include "battle/screens/setup/BattleVFX.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"

ENGINE_COMPONENT(BattleVFX);

void BattleVFX::OnDefnederValueChanged(float value) {
    HOTFIX(OnDefnederValueChanged, value);
    MainObj->SetAnchoredPosition({(0.5f - value) * MainObj->Size().x, 0});
}
