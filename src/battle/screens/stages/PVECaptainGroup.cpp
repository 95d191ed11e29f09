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
    const auto fill = [&](int index, CaptainWithExpItem& item) {
        item.Set(*initData.Captains[std::size_t(index)], initData.CaptainExp);
    };
    _listItem.Refresh(*ShipItem, int(initData.Captains.size()), fill, true);
}

void PVECaptainGroup::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}
