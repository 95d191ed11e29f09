/*
 * Shows a captain's picture with a bar and text for his progress within the level. The overload
 * taking a record fills all three; the one taking plain numbers touches the picture alone, leaving
 * bar and text to the caller.
 */
#include "captains/screens/training/CaptainEXPItemUI.h"

#include "captains/Captain.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/CaptainRankSettings.h"

using Localization::LocalizationManager;

ENGINE_COMPONENT(CaptainEXPItemUI);

void CaptainEXPItemUI::OnStart() {
    HOTFIX(OnStart);
    CaptainIcon->RegisterNotify();
}

void CaptainEXPItemUI::Refresh(const std::shared_ptr<Captain>& captain, IconType iconType) {
    HOTFIX(Refresh, captain, iconType);
    CaptainIcon->Refresh(captain, iconType);
    const bool isFull = captain->IsMaxExp();
    // A captain at his maximum counts as a full bar, without asking for a share.
    const float share = isFull ? 1 : captain->ExpShare();
    EXPBar->SetFillAmount(share);
    // The cast cuts off decimals, so 0.999 reads 99% and not 100% before the captain is full.
    if (!isFull) return SetAmountText(Core::Format("{0}%", int(share * 100)));
    // Comparing with the number of settings relies on levels running from 1 without gaps. A
    // captain who is full below the top level gets the other text.
    const bool isTopLevel = captain->Level == int(TableManager::CaptainLevelSettings::GetAll().size());
    SetAmountText(
        LocalizationManager::GetTextValue(isTopLevel ? "{UI_Stage__CaptainExpFull2}" : "{UI_Stage_CaptainExpFull}"));
}

void CaptainEXPItemUI::Refresh(int captainID, int level, int quality, IconType iconType) {
    HOTFIX(Refresh, captainID, level, quality, iconType);
    CaptainIcon->Refresh(captainID, level, quality, false, iconType);
}

void CaptainEXPItemUI::SetAmountText(const std::string& text) {
    HOTFIX(SetAmountText, text);
    EXPText->SetText(text);
}

void CaptainEXPItemUI::OnClickEvent(Engine::Callback<void()> onClick) {
    HOTFIX(OnClickEvent, onClick);
    // Assigning replaces the earlier handler, so a reused row answers for its present captain.
    CaptainIcon->OnClickEvent = std::move(onClick);
}
