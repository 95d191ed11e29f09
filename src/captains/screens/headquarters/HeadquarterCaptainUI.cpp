/*
 * Shows one captain in a cell and keeps it current until the cell is filled anew. Init stores the
 * setting, the captain, the medal and the type, and the refresh steps draw from these. A notice
 * about the same captain replaces the stored record and redraws, while the type stays as Init set
 * it. That type decides which parts are seen and where a tap leads.
 */
#include "captains/screens/headquarters/HeadquarterCaptainUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainSystem.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/screens/captain/CaptainUI.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/catalogue/CaptainEvents.h"
#include "events/catalogue/ItemEvents.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(HeadquarterCaptainUI);

void HeadquarterCaptainUI::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener(&HeadquarterCaptainUI::OnCaptainNotify);
    RegisterListener(&HeadquarterCaptainUI::OnMedalNotify);
    // This can arrive before Init, when there is nothing to draw yet. Medals have a notice of
    // their own, so their count is left alone here.
    RegisterListener<NotifyItemRefresh>([this] {
        if (_captainSetting) RefreshType();
    });
}

void HeadquarterCaptainUI::Init(const TableManager::CaptainSetting& captainSetting, std::shared_ptr<Captain> captain,
                                std::shared_ptr<Medal> medal, Type type) {
    HOTFIX(Init, captainSetting, captain, medal, type);
    _captainSetting = &captainSetting;
    _captain = std::move(captain);
    _medal = std::move(medal);
    _curType = type;
    // Drops the handler from an earlier filling of the cell. Whoever wants one must set it after
    // Init, since one set before is lost here.
    OnClickNormal = {};
    RefreshType();
    RefreshMedal();
    RefreshCaptain();
    _onCaptainInitialized.Raise(captainSetting.CaptainID);
}

void HeadquarterCaptainUI::RefreshType() {
    HOTFIX(RefreshType);
    MedalObj->SetActive(_curType == Type::Activity || _curType == Type::Lock);
    HireObj->SetActive(_curType == Type::Hire);
    LevelObj->SetActive(_curType == Type::Normal);
    const std::string notice = Notice();
    NotifyObj->SetActive(!notice.empty());
    NotifyText->SetStringKey(notice);
}

// The types other than Normal leave at once, because _captain may be null for them and is used
// unchecked below. Quality goes before rank: when both can be raised, only quality is told.
std::string HeadquarterCaptainUI::Notice() const {
    HOTFIX(Notice);
    if (_curType != Type::Normal) return "";
    if (!_captain->IsMaxQuality() && _medal && _medal->Count >= _captain->UpgradeMedalAmount())
        return "{UI_HeadquartersRoom_UpgradeQuality}";
    auto* const captains = GetSubsystem<CaptainSystem>();
    return captains && captains->IsCaptainRankUp(*_captain) ? "{UI_HeadquartersRoom_UpgradeClass}" : "";
}

int HeadquarterCaptainUI::MedalCount() const {
    HOTFIX(MedalCount);
    return _medal ? _medal->Count : 0;
}

void HeadquarterCaptainUI::RefreshMedal() {
    HOTFIX(RefreshMedal);
    // Without a captain, quality 0 asks for the price of hiring him. With 12 medals and 30 needed
    // the text reads 12/30; when nothing is needed it is just 12.
    const int needed = Captain::GetUpgradeMedalAmount(_captain ? _captain->Quality : 0);
    MedalText->SetText(needed == 0 ? Core::Format("{0:#,0}", MedalCount())
                                   : Core::Format("{0:#,0}/{1:#,0}", MedalCount(), needed));
}

void HeadquarterCaptainUI::RefreshCaptain() {
    HOTFIX(RefreshCaptain);
    if (_captain)
        Refresh(_captain, IconType::Half);
    else
        Refresh(_captainSetting->CaptainID, 1, 1, false, IconType::Half);
}

void HeadquarterCaptainUI::OnCaptainNotify(const CaptainNotifyEvent& event) {
    HOTFIX(OnCaptainNotify, event);
    // Notices about other captains reach this cell too, and some may come before Init.
    if (!_captainSetting || event.CaptainRef->ID != _captainSetting->CaptainID) return;
    _captain = event.CaptainRef;
    RefreshType();
    RefreshMedal();
    RefreshCaptain();
}

void HeadquarterCaptainUI::OnMedalNotify(const MedalNotifyEvent& event) {
    HOTFIX(OnMedalNotify, event);
    if (!_captainSetting || event.MedalRef->ID != _captainSetting->CaptainID) return;
    _medal = event.MedalRef;
    RefreshType();
    RefreshMedal();
}

void HeadquarterCaptainUI::OnClickCaptain() {
    HOTFIX(OnClickCaptain);
    // HeadquarterUI answers this event by opening the captain's window, so none is opened here.
    if (_curType == Type::Hire)
        BaseComponent::SendEvent(HireCaptainEvent::Allocate(_captainSetting->CaptainID));
    else if (_curType != Type::Normal)
        OnClickEmpty(*_captainSetting, MedalCount());
    else if (OnClickNormal)
        OnClickNormal(_captain);
    else
        UIManager::Instance()->Show(UIName::CaptainUI, std::make_shared<CaptainUI::CaptainInitData>(_captain, _medal));
}
