/*
 * Runs the window of one captain: it shows his data, pages through a list if one was given,
 * celebrates a hire or an upgrade, and opens the windows that improve him. The init data is
 * working state and not mere input, as the list, the place in it and the pending celebration are
 * changed here. Opening, paging and new records end in RefreshCaptain, which redraws him, while
 * item and medal notices renew only marks and medal count. When the record of a captain is
 * replaced, the member, the list and the init data have to change together.
 */
#include "captains/screens/captain/CaptainUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainExpItemUiInitData.h"
#include "captains/CaptainSystem.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/CurrentRecord.h"
#include "captains/screens/captain/CaptainAbilityUI.h"
#include "captains/screens/captain/CaptainVFX.h"
#include "captains/screens/promotion/CaptainQualityUI.h"
#include "captains/screens/promotion/CaptainRankUpUI.h"
#include "captains/screens/skills/CaptainRandomSkillUI.h"
#include "captains/screens/skills/CaptainSkillIconUI.h"
#include "core/text/ORVUtility.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "events/catalogue/ItemEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "items/ItemSystem.h"
#include "resources/loading/LoadManager.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/audio/SoundIds.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/buttons/PressUI.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"

ENGINE_COMPONENT(CaptainUI);

void CaptainUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&CaptainUI::OnCaptainNotify);
    RegisterListener(&CaptainUI::OnAddCaptain);
    RegisterListener(&CaptainUI::OnMedalNotify);
    RegisterListener(&CaptainUI::OnRequestRefused);
    // A changed stock affects only what can be afforded, so the captain himself is not redrawn.
    RegisterListener<NotifyItemRefresh>([this] { RefreshMarks(); });
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>([this] { OnSystemsReady(); });
}

// Returns a reference, so what is written through it is still there when the window is shown
// again.
CaptainUI::CaptainInitData& CaptainUI::Data() const {
    HOTFIX(Data);
    return Engine::TakeData<CaptainInitData>(InitData());
}

void CaptainUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Comes first, since records may have been replaced while the window was hidden and the
    // pointers are read right below.
    RenewCaptains();
    const CaptainInitData& data = Data();
    const bool hasList = !data.CaptainIDList.empty();
    // Adding 0 keeps the stored index, so the window opens again on the captain last paged to.
    if (hasList)
        ShowCaptainIndex(0);
    else
        Init(data.CaptainRef, data.MedalRef);
    ArrowObj->SetActive(hasList);
    if (data.CurState != State::Normal && AudioPlayer) AudioPlayer->PlayByIndex(0);
    // Needs the captain chosen above, because the effect is given _captain.
    ShowVFX();

    // The refusal of a hire may have come before the window.
    const auto* const captains = GetSubsystem<CaptainSystem>();
    // Closes only if he is neither owned nor still being hired. While the hire is pending the
    // window stays, and a later refusal arrives through OnRequestRefused.
    if (data.CurState == State::Got && captains && !captains->GetCaptain(_captain->ID) &&
        !captains->IsHiring(_captain->ID))
        DestroyUI();
}

void CaptainUI::OnHide() {
    HOTFIX(OnHide);
    // These two dialogs work on the captain shown here, so they do not outlive the view of him.
    UIManager& windows = *UIManager::Instance();
    for (const UIName dialog : {UIName::CaptainRankUpUI, UIName::CaptainExpItemUseUI})
        if (windows.IsSettingExist(dialog)) windows.DestroyUI(dialog);
}

void CaptainUI::RenewCaptains() {
    HOTFIX(RenewCaptains);
    // Exchanges the pointers in place and passes over empty ones and captains who are not in the
    // headquarter. The member _captain is not touched, so the callers set it afterwards.
    const auto renew = [](std::shared_ptr<Captain>& known) {
        if (known && known->InHeadquarter) known = CurrentRecordOf(known);
    };
    std::ranges::for_each(Data().CaptainIDList, renew);
    renew(Data().CaptainRef);
}

void CaptainUI::OnClickPre() {
    HOTFIX(OnClickPre);
    ShowCaptainIndex(-1);
}

void CaptainUI::OnClickNext() {
    HOTFIX(OnClickNext);
    ShowCaptainIndex(1);
}

void CaptainUI::ShowCaptainIndex(int add) {
    HOTFIX(ShowCaptainIndex, add);
    CaptainInitData& data = Data();
    const int count = int(data.CaptainIDList.size());
    if (count == 0) return;
    int index = data.CaptainIndex;
    // For a real step the place is found from the captain on view, not from the stored index. If
    // he is no longer in the list the place is -1, so a step forward leads to the first captain
    // and a step back to the last.
    if (add != 0 && _captain) {
        const auto shown = std::ranges::find(data.CaptainIDList, _captain);
        index = shown == data.CaptainIDList.end() ? -1 : int(shown - data.CaptainIDList.begin());
    }
    index += add;
    // Wraps at both ends: among 4 captains, a step on from 3 gives 0 and a step back from 0 gives
    // 3. A stored index beyond a shortened list is also brought back, to 0.
    data.CaptainIndex = index < 0 ? count - 1 : index >= count ? 0 : index;
    const std::shared_ptr<Captain> captain = data.CaptainIDList[std::size_t(data.CaptainIndex)];
    const auto* const captains = GetSubsystem<CaptainSystem>();
    // Medals belong to one captain, so they are looked up anew with each step.
    Init(captain, captains ? captains->GetMedal(captain->ID) : nullptr);
}

void CaptainUI::Init(std::shared_ptr<Captain> captain, std::shared_ptr<Medal> medal) {
    HOTFIX(Init, captain, medal);
    _captain = std::move(captain);
    _medal = std::move(medal);
    // A captain who is newly brought up speaks. Replace passes false, so that he does not speak
    // again at each change of his record.
    RefreshCaptain(true);
}

void CaptainUI::RefreshCaptain(bool isNeedCaptainSound) {
    HOTFIX(RefreshCaptain, isNeedCaptainSound);
    const Captain& captain = *_captain;
    // Fetched before the rest, because the portrait, its sound and the skills read this member.
    _captainSetting = TableManager::CaptainSettings::Get(captain.ID);
    const auto* const rank = TableManager::CaptainRankSettings::Get(captain.Rank);
    const int levelLimit = captain.LevelLimit();

    TitleText->SetStringKey(captain.InHeadquarter ? "{UI_CaptainData}" : "{UI_CaptainData_Final}");
    RefreshMedalAmount();
    NameInvoke.Raise(_captainSetting->Name);
    QualitySwitch->Switch(captain.Quality);
    RankNameText->SetStringKey(rank->Name);
    // Ranks count from 1 and the icons from 0, so rank 1 takes icon 0.
    RankIcon->Switch(captain.Rank - 1);
    ShipTypeIcon->Switch(_captainSetting->ShipType);
    LoadPortrait(isNeedCaptainSound);
    // Resets the text area, or the place reached in a former captain's text would carry over to
    // this one.
    InfoScrollRect->SetNormalizedPosition(Engine::Axis::Vertical, 1);
    InfoText->SetStringKey(_captainSetting->Info);
    LevelText->SetText(LocalizationManager::LevelString(Core::Format("{0}/{1}", captain.Level, levelLimit)));
    CapacityText->SetText("+" + ORVUtility::ConvertIntToStringWithCommas(captain.GetMaxFleetSize()));
    PowerText->SetText(ORVUtility::ConvertIntToStringWithCommas(captain.Power()));
    ExpSlider->SetFillAmount(captain.ExpShare());
    // Unlock is the number of skills that are open at this rank.
    RefreshSkills(rank->Unlock);

    RankUpButton->SetActive(!captain.IsMaxRank());
    UpgradeButton->SetActive(!captain.IsMaxQuality());
    ExpButton->SetActive(!captain.IsMaxExp());
    RefreshMarks();
    InHeadquarterEvent.Raise(captain.InHeadquarter);
}

void CaptainUI::RefreshMarks() {
    HOTFIX(RefreshMarks);
    // An item notice can come before the first captain is set.
    if (!_captain) return;
    const auto* const items = GetSubsystem<ItemSystem>();
    // The captain knows which items his next rank costs, and the window only supplies the stock.
    // Without the item subsystem the mark stays off.
    RankUpButtonVFX->SetActive(
        items && _captain->IsRankUpItemEnough([items](int itemId) { return items->GetItemAmount(itemId); }));
    UpgradeButtonVFX->SetActive(IsCanUpgrade());
    // Having exactly the price is enough. The medals count only once his rank has reached the
    // skill.
    SkillButtonVFX->SetActive(_captain->IsOverSkillRank() &&
                              MedalCount() >= TableManager::ParameterSettings::SingleSetting().CaptainSkillBuy);
    ExpButtonVFX->SetActive(items && items->IsAnyCaptainExpItem());
}

void CaptainUI::RefreshSkills(int unlocked) {
    HOTFIX(RefreshSkills, unlocked);
    const auto fixedSkills = _captainSetting->CaptainSkill();
    for (int place = 0; CaptainSkillIconUI* const icon : SkillUIs) {
        // Icons past the fixed skills show the captain's own extra skill. With four fixed skills
        // and 3 unlocked, places 0 to 2 are open, place 3 is a locked fixed skill and place 4 the
        // locked extra one.
        const int skillId = place < int(fixedSkills.size()) ? fixedSkills[std::size_t(place)] : _captain->Skill5ID;
        icon->Init(TableManager::CaptainSkillSettings::Get(skillId), place >= unlocked,
                   {this, &CaptainUI::OnClickSkill});
        ++place;
    }
}

void CaptainUI::RefreshMedalAmount() {
    HOTFIX(RefreshMedalAmount);
    if (MedalAmountText) MedalAmountText->SetText(ORVUtility::ConvertIntToStringWithCommas(MedalCount()));
}

int CaptainUI::MedalCount() const {
    HOTFIX(MedalCount);
    // A captain without a medal object counts as having 0, so callers need no test of their own.
    return _medal ? _medal->Count : 0;
}

bool CaptainUI::IsCanUpgrade() const {
    HOTFIX(IsCanUpgrade);
    // The order matters: at the highest quality the price of a further step is not asked for.
    return !_captain->IsMaxQuality() && MedalCount() >= _captain->UpgradeMedalAmount();
}

void CaptainUI::LoadPortrait(bool isNeedCaptainSound) {
    HOTFIX(LoadPortrait, isNeedCaptainSound);
    // The path is that of the portrait shown or on its way. A new record of the same captain
    // therefore does not build the figure again.
    if (_portraitPath == _captainSetting->DynamicPic) {
        if (isNeedCaptainSound) PlayCaptainAudio();
        return;
    }
    _portraitPath = _captainSetting->DynamicPic;
    // Removed before the load, so that the former captain is not seen under the new name.
    if (_portrait) _portrait->Destroy();
    const auto onLoaded = [this, isNeedCaptainSound](Utility::Resource::AssetRequestBase<Engine::Template>& request) {
        const auto portrait = request.LoadedAsset();
        // An answer is dropped if the window has moved on to another portrait, if nothing was
        // loaded, or if the place for it is gone.
        if (request.Path() != _portraitPath || !portrait || !CaptainIconParent) return;
        // Paging from A to B and back can leave two loads for A under way, and both pass the test
        // above. The second then replaces the first figure instead of standing on top of it.
        if (_portrait) _portrait->Destroy();
        _portrait = &portrait->Instantiate(CaptainIconParent);
        // A load can end after the window was hidden, and he must not speak then.
        if (isNeedCaptainSound && IsVisible()) PlayCaptainAudio();
    };
    Utility::Resource::LoadManager::Instance()->LoadResourceWithCallback<Engine::Template>(_portraitPath,
                                                                                           {this, onLoaded});
}

void CaptainUI::PlayCaptainAudio() {
    HOTFIX(PlayCaptainAudio);
    if (Setting() && Setting()->State == UIState::Backtrack) return;
    const std::string& key = _captainSetting->SoundEngineEventKey;
    // The key is tried as the name of an event first and as a plain number next. If it is neither,
    // the portrait's own player is used, provided that the portrait is there and has one.
    auto sound = SoundIds::EVENTS::Find(key);
    if (!sound) sound = Core::ParseInteger<std::uint32_t>(key);
    if (sound)
        Utility::Audio::AudioManagerSoundEngine::Instance()->PlayUISound(*sound);
    else if (auto* const player = _portrait ? _portrait->Get<Utility::Audio::AudioPlayerSoundEngine>() : nullptr)
        player->PlayByIndex(0);
}

// What is celebrated.

void CaptainUI::ShowVFX() {
    HOTFIX(ShowVFX);
    const CaptainInitData& data = Data();
    const bool celebrates = data.CurState != State::Normal;
    CaptainVFX->GetObject().SetActive(celebrates);
    // What this event steers is off during the celebration. OnVFXEnd brings it back.
    OnShowObjEvent.Raise(!celebrates);
    if (!celebrates) return;
    // An upgrade runs from the old colour to the next one: PreQuality 2 gives the colours of 2 and
    // 3. For a hire both colours are that of PreQuality.
    const int newQuality = data.PreQuality + int(data.CurState == State::Upgrade);
    CaptainVFX->Init(_captain, data.CurState, ORVUtility::CaptainQualityColor(data.PreQuality),
                     ORVUtility::CaptainQualityColor(newQuality), {this, &CaptainUI::OnVFXEnd});
}

void CaptainUI::OnVFXEnd() {
    HOTFIX(OnVFXEnd);
    // Cleared in the init data, or showing the window again would repeat the celebration.
    Data().CurState = State::Normal;
    OnShowObjEvent.Raise(true);
}

void CaptainUI::OnRequestRefused(const CaptainRequestRefusedEvent& event) {
    HOTFIX(OnRequestRefused, event);
    if (!_captain || event.CaptainID != _captain->ID) return;
    // A refused hire leaves nobody to show, so the window closes. A refused upgrade loses only its
    // celebration.
    if (Data().CurState == State::Got && IsVisible()) DestroyUI();
    CallOff();
}

void CaptainUI::CallOff() {
    HOTFIX(CallOff);
    Data().CurState = State::Normal;
    // With the state back to normal this switches the effect off and the rest on. A hidden window
    // gets the same from OnShow.
    if (IsVisible()) ShowVFX();
}

// What becomes of the captain.

void CaptainUI::OnCaptainNotify(const CaptainNotifyEvent& event) {
    HOTFIX(OnCaptainNotify, event);
    Replace(event.CaptainRef);
}

void CaptainUI::OnAddCaptain(const AddCaptainNotifyEvent& event) {
    HOTFIX(OnAddCaptain, event);
    Replace(event.CaptainRef);
}

void CaptainUI::Replace(const std::shared_ptr<Captain>& captain) {
    HOTFIX(Replace, captain);
    // A captain who is not in the headquarter is never exchanged here, even for a record with the
    // same ID.
    if (!_captain || !_captain->InHeadquarter || captain->ID != _captain->ID) return;
    CaptainInitData& data = Data();
    // The list must hold the same pointer as _captain, because paging finds its place by comparing
    // pointers.
    if (!data.CaptainIDList.empty()) data.CaptainIDList[std::size_t(data.CaptainIndex)] = captain;
    data.CaptainRef = _captain = captain;
    RefreshCaptain(false);
}

void CaptainUI::OnMedalNotify(const MedalNotifyEvent& event) {
    HOTFIX(OnMedalNotify, event);
    if (!_captain) return;
    // The object is taken and not just its count, since a first medal comes with an object that
    // the window has not seen.
    if (event.MedalRef->ID == _captain->ID) _medal = event.MedalRef;
    RefreshMedalAmount();
    RefreshMarks();
}

void CaptainUI::OnSystemsReady() {
    HOTFIX(OnSystemsReady);
    const auto* const captains = GetSubsystem<CaptainSystem>();
    if (!captains || !_captain || !_captain->InHeadquarter) return;
    RenewCaptains();
    // Set before Replace, whose refresh already shows the medal count.
    _medal = captains->GetMedal(_captain->ID);
    const auto captain = captains->GetCaptain(_captain->ID);
    // There is no record left that could be shown or improved, so a visible window closes.
    if (!captain) {
        if (IsVisible()) DestroyUI();
        return;
    }
    // Shows the new record before the celebration is judged by its quality. With PreQuality 2, a
    // captain still at 2 has it called off, while one at 3 keeps it.
    Replace(captain);
    // The request may have been lost with the connection.
    if (Data().CurState == State::Upgrade && captain->Quality <= Data().PreQuality) CallOff();
}

// Ways to improve him.

void CaptainUI::OnPlusClick() {
    HOTFIX(OnPlusClick);
    UIManager::Instance()->Show(UIName::CaptainExpItemUseUI, std::make_shared<CaptainExpItemUiInitData>(_captain));
}

void CaptainUI::OnUpgradeClick() {
    HOTFIX(OnUpgradeClick);
    // The button is hidden at the highest quality, and this also stops a call that comes some
    // other way.
    if (_captain->IsMaxQuality()) return;
    // The medal count goes along as a number, as it stands at the moment of the tap.
    UIManager::Instance()->Show(UIName::CaptainQualityUI,
                                std::make_shared<CaptainQualityUI::UIInitData>(_captain, MedalCount()));
}

void CaptainUI::OnRankUpClick() {
    HOTFIX(OnRankUpClick);
    UIManager::Instance()->Show(UIName::CaptainRankUpUI,
                                std::make_shared<CaptainRankUpUI::UIInitData>(_captain, *_captainSetting));
}

void CaptainUI::OnRandomSkill() {
    HOTFIX(OnRandomSkill);
    UIManager::Instance()->Show(UIName::CaptainRandomSkillUI,
                                std::make_shared<CaptainRandomSkillUI::UIInitData>(_captain));
}

void CaptainUI::OnClickSkill() {
    HOTFIX(OnClickSkill);
    // The same window opens for each skill icon, as it lists all his skills and is not told which
    // one was tapped.
    UIManager::Instance()->Show(UIName::CaptainAbilityUI, std::make_shared<CaptainAbilityUI::UIInitData>(_captain));
}

void CaptainUI::OnPress() {
    HOTFIX(OnPress);
    InfoPressUI->GetObject().SetActive(false);
    Engine::RectTransform& viewport = InfoScrollRect->View();
    // Only the lower offset is set to zero. The horizontal one is read back and kept.
    viewport.SetOffsetMin({viewport.OffsetMin().x, 0});
}
