/*
 * Shows the captains in a PVEResultInitData as rows, or a text in their place when there are none.
 * SetData activates the object and Hide deactivates it.
 */
#include "battle/screens/stages/PVECaptainGroup.h"

#include "battle/stage/PVEResultInitData.h"
#include "captains/screens/training/CaptainWithExpItem.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Battles.h"

ENGINE_COMPONENT(PVECaptainGroup);

void PVECaptainGroup::SetData(const PVEResultInitData& initData) {
    HOTFIX(SetData, initData);
    GetObject().SetActive(true);
    NoCaptainText->SetActive(initData.Captains.empty());
    // Each captain is shown with the same CaptainExp, copied into the callback.
    _rows.Show(*ShipItem, initData.Captains,
               [exp = initData.CaptainExp](CaptainWithExpItem& item, const auto& captain) { item.Set(*captain, exp); });
}

void PVECaptainGroup::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}
