/*
 * Shows a march and keeps its panel up to date. OnShow takes the march from the init data, and
 * Init fills the panel, both then and whenever an update for the same march arrives. ShowButtons
 * also finds the player's troop, whose id OwnSchedule later needs for speeding up or calling back.
 * Between updates OnFrame refreshes the countdown, and closing is announced through events.
 */
#include "world/screens/troops/TroopFocusUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/catalogue/WorldMapEvents.h"
#include "events/properties/PropertyKey.h"
#include "items/SpeedUpItemUiInitData.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/WorldMap.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/fleets/FleetSystem.h"
#include "world/marches/March.h"
#include "world/marches/MarchEvents.h"
#include "world/screens/troops/TroopDetailUI.h"

ENGINE_COMPONENT(TroopFocusUI);

namespace {

std::string OwnPlayerName() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->PlayerName().Value() : "";
}

std::shared_ptr<Troop> FindOwnTroop(int troopId) {
    const auto* const fleets = GetSubsystem<FleetSystem>();
    return fleets ? fleets->TroopGroupInst().GetTroop(troopId) : nullptr;
}

}  // namespace

void TroopFocusUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&TroopFocusUI::OnRecvMarchUpdate);
}

void TroopFocusUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _initData = std::dynamic_pointer_cast<TroopFocusInitData>(InitData());
    if (!_initData) return;
    _initData->IsInit = false;
    Init(_initData->MarchInst);
}

void TroopFocusUI::Init(std::shared_ptr<March> march) {
    HOTFIX(Init, march);
    // Must come first, since ShowButtons, OnDebugInfo and SetCountDown read the march from
    // _initData, as do the click handlers later.
    _initData->MarchInst = march;
    ShowButtons();
    TroopName->SetText(march->TroopList.empty() ? std::string()
                                                : Core::AsWritten(march->TroopList.front()->playerName));
    CoordinateText->SetText(ORVUtility::CoordinateString(march->EndPos.PosX, march->EndPos.PosY));
    // Init runs for each update, so it subscribes just once. The call below shows the present
    // state of the switch without waiting for a change.
    if (!_listener) _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, &TroopFocusUI::OnDebugInfo);
    OnDebugInfo(false, _listener && _listener->Value());
    SetCountDown();
}

void TroopFocusUI::ShowButtons() {
    HOTFIX(ShowButtons);
    using enum March::MarchRelation;
    const March& march = *_initData->MarchInst;
    const bool isOwn = march.Relation == Self, isKnown = isOwn || march.Relation == Guild;
    // Marches of the player or his alliance may hold a troop of his. For others the id is 0.
    _troopID = isKnown ? march.GetSelfTroopID(OwnPlayerName()) : 0;
    const auto troop = FindOwnTroop(_troopID);
    // Scouts and resource transports have no fleet to show. If the player's troop isn't found, the
    // march counts as having one.
    const bool hasFleet =
        !troop || (troop->Type != ETroopType::eSCOUT && troop->Type != ETroopType::eTRANSPORT_RESOURCE);
    // An own scout on its way home can't be called back and has no information, so it keeps just
    // the button for speeding up.
    ReturnButton->GetObject().SetActive(isOwn && !(troop && troop->Status == ETroopStatus::eRETURNING));
    InformationButton->GetObject().SetActive(isKnown && hasFleet);
    SpeedUpButton->GetObject().SetActive(isOwn);
}

void TroopFocusUI::OnDebugInfo(bool pre, bool now) {
    HOTFIX(OnDebugInfo, pre, now);
    // _initData can be null here: OnShow clears it when there is no fitting data, while the
    // subscription from an earlier march stays.
    DebugAreaObjIDText->SetText(now && _initData ? std::to_string(_initData->MarchInst->ID) : "");
}

void TroopFocusUI::OnRecvMarchUpdate(const MarchUpdateEvent& event) {
    HOTFIX(OnRecvMarchUpdate, event);
    // Updates arrive for other marches too, so the id decides. The new object replaces the old one
    // in Init.
    if (_initData && event.MarchInst && event.MarchInst->ID == _initData->MarchInst->ID) Init(event.MarchInst);
}

void TroopFocusUI::OnFrame() {
    HOTFIX(OnFrame);
    constexpr float Interval = 0.1f;
    if (!_initData) return;
    // The rest is carried over, so the pace doesn't drift with the frame rate: a frame of 0.35
    // seconds refreshes three times and leaves about 0.05.
    for (_timeStamp += GetRuntime().Time().delta; _timeStamp > Interval; _timeStamp -= Interval) SetCountDown();
}

void TroopFocusUI::SetCountDown() {
    HOTFIX(SetCountDown);
    CountDownText->SetSeconds(_initData->MarchInst->RemindTime());
}

void TroopFocusUI::OnClickCoordinate() {
    HOTFIX(OnClickCoordinate);
    if (!_initData) return;
    const AreaObjInfo& end = _initData->MarchInst->EndPos;
    // The march gives x and y of its end; the kingdom is taken from the player's own position.
    const int kingdom = NeedSubsystem<PlayerSystem>().PlayerPosition().Value().k;
    WorldSceneUtility::MoveCameraToWorldScenePosition(WorldMapPosition(kingdom, end.PosX, end.PosY), 1);
    SendEvent(WorldMapCameraCancelFollowEvent::Allocate());
    SendEvent(CloseTroopFocusUIEvent::Allocate());
}

void TroopFocusUI::OnClickInformation() {
    HOTFIX(OnClickInformation);
    if (!_initData) return;
    const March& march = *_initData->MarchInst;
    UIManager::Instance()->Show(UIName::TroopDetailUI,
                                std::make_shared<TroopDetailUI::TroopDetailInitData>(march.ID, march.TroopList));
}

// Relies on the _troopID that ShowButtons set last. When it returns null, both buttons that use it
// do nothing.
std::shared_ptr<ScheduleInfoBind> TroopFocusUI::OwnSchedule() const {
    HOTFIX(OwnSchedule);
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    return schedules ? schedules->TryGetScheduleByTypeAndState(EScheduleType::eTroop, {_troopID}) : nullptr;
}

void TroopFocusUI::OnClickSpeedUp() {
    HOTFIX(OnClickSpeedUp);
    constexpr int SpeedUpStore = 8;
    const auto schedule = OwnSchedule();
    if (!schedule) return;
    // Other than in OnClickReturn, the type is eUnknown and no itemType is chosen.
    const auto data = std::make_shared<SpeedUpItemUiInitData>(schedule->UId, EScheduleType::eUnknown);
    data->storeNumber = SpeedUpStore;
    UIManager::Instance()->Show(UIName::SpeedUpItemUseUI, data);
}

void TroopFocusUI::OnClickReturn() {
    HOTFIX(OnClickReturn);
    // ShowButtons hides the button for marches of others, and this test holds for any other call.
    // It also covers IsOwnRally, which reads _initData without a test.
    if (!_initData || _initData->MarchInst->Relation != March::MarchRelation::Self) return;
    const auto schedule = OwnSchedule();
    if (!schedule) return;
    const auto data = std::make_shared<SpeedUpItemUiInitData>(schedule->UId, EScheduleType::eTroop);
    const bool isOwnRally = IsOwnRally();
    data->itemType = isOwnRally ? EItemType::eRECALL_RALLY : EItemType::eRECALL_TROOP;
    data->storeNumber = isOwnRally ? ConstantDefine::RecallRallyStoreNumber : ConstantDefine::RecallTroopStoreNumber;
    UIManager::Instance()->Show(UIName::SpeedUpItemUseUI, data);
}

// The first troop in the list counts as the leader. Only if it is the player's and of the rally
// type does the recall take the rally item; otherwise it takes the one for a single troop.
bool TroopFocusUI::IsOwnRally() const {
    HOTFIX(IsOwnRally);
    const auto& troops = _initData->MarchInst->TroopList;
    if (troops.empty() || troops.front()->playerName != OwnPlayerName()) return false;
    const auto leading = FindOwnTroop(troops.front()->troopId);
    return leading && leading->Type == ETroopType::eRALLY_ATTACK_PLAYER;
}

void TroopFocusUI::HideWithAnimation() {
    HOTFIX(HideWithAnimation);
    // Only starts the animation. The events go out when TroopFocusUIAnimator calls HideDirectly at
    // its end.
    animator->Play("LandTapOut");
}

void TroopFocusUI::HideDirectly() {
    HOTFIX(HideDirectly);
    // The panel doesn't close itself but leaves that to whoever hears this event. The second one
    // releases the camera from the march.
    SendEvent(TroopFocusUICloseEvent::Allocate());
    SendEvent(WorldMapCameraCancelFollowEvent::Allocate());
}
