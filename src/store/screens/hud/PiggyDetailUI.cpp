/*
 * Reads the piggy bank from the store and writes its level, amount and fill. Each missing link,
 * from the subsystem to the capacity row, is logged and ends the refresh, so what was drawn before
 * stays.
 */
#include "store/screens/hud/PiggyDetailUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "tables/growth/PlayerLevelSettings.h"

ENGINE_COMPONENT(PiggyDetailUI);

void PiggyDetailUI::OnCreated() {
    HOTFIX(OnCreated);
    Refresh();
    RegisterListener<StoreRefreshEvent>(&PiggyDetailUI::Refresh);
}

void PiggyDetailUI::Refresh() {
    HOTFIX(Refresh);
    const auto* const store = GetSubsystem<StoreSystem>();
    if (!store) return Debug::LogError("StoreSystem is null!");
    const auto piggy = store->StoreGroupInfo->PiggyInfo;
    if (!piggy) return Debug::LogError("StoreGroupInfo.PiggyInfo is null!");
    const int level = piggy->Piggy->level;
    const auto* const capacity = piggy->CapacitySetting();
    if (!capacity) return Debug::LogErrorFormat("CapacitySetting is null piggy level:{0}", level);
    AccumulatePercent->SetText(Core::Format("{0:#,0}/{1:#,0}", piggy->BufferWithLimit(), capacity->Value1));
    PiggyLevel->SetStringKey(LocalizationManager::LevelString(level));
    // The same limited amount feeds text and bar, so they agree. The casts keep the fraction: 1500
    // of 6000 fills 0.25, where whole numbers would give 0.
    FillAmount->SetFillAmount(float(piggy->BufferWithLimit()) / float(capacity->Value1));
}
