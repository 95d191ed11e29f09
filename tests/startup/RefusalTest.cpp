// Each request of the port's screens, refused once by the server. Nothing may look like a success, and whoever tries
// again must come through.

#include "alliance/GuildInitData.h"
#include "alliance/screens/board/GuildBoardUI.h"
#include "alliance/screens/members/GuildLevelListItem.h"
#include "alliance/screens/members/MemberListItem.h"
#include "alliance/screens/positions/AuthorityEditItems.h"
#include "alliance/screens/positions/GuildAuthorityListItem.h"
#include "alliance/screens/positions/PositionListItem.h"
#include "alliance/system/GuildSystem.h"
#include "base/screens/buildings/ScreenClient.h"
#include "captains/CaptainExpItemUiInitData.h"
#include "captains/CaptainInitData.h"
#include "captains/CaptainSystem.h"
#include "captains/Enlist.h"
#include "captains/screens/headquarters/HeadquarterCaptainUI.h"
#include "captains/screens/promotion/CaptainQualityUI.h"
#include "captains/screens/promotion/CaptainRankUpUI.h"
#include "captains/screens/skills/CaptainRandomSkillUI.h"
#include "defences/screens/towers/PowerTowerEquipUI.h"
#include "defences/screens/towers/PowerTowerInfoItem.h"
#include "defences/screens/towers/PowerTowerMainUI.h"
#include "defences/screens/towers/PowerTowerSettingItem.h"
#include "defences/screens/wall/TowerInfoBindView.h"
#include "defences/screens/wall/TowerSelectView.h"
#include "defences/screens/works/WorksPolicyViewer.h"
#include "defences/towers/PowerTowerEquipUiInitData.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/input/Fingers.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/activities/SevenDaysInfo.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestTypes.h"
#include "events_and_quests/screens/daily/SignInUIIniData.h"
#include "events_and_quests/screens/quests/GoldenQuestController.h"
#include "events_and_quests/screens/quests/SevenDaysListItem.h"
#include "events_and_quests/screens/quests/TreasureBoxItem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "protocol/messages/WorldMap.h"
#include "research/screens/talents/TalentTreeUI.h"
#include "research/tech/TechInitData.h"
#include "ships/ShipyardInitInfo.h"
#include "ships/screens/equipment/ShipyardEquipUI.h"
#include "ships/screens/parts/FactoryUI.h"
#include "ships/screens/parts/PartEquipSlot.h"
#include "ships/screens/parts/PartListView.h"
#include "ships/screens/parts/PartSetSelector.h"
#include "ships/screens/shipyard/ShipDissmissView.h"
#include "ships/screens/shipyard/ShipListCell.h"
#include "social/chat/ChatSystem.h"
#include "social/chat/ChatUIInitData.h"
#include "social/mail/MailGroupInfo.h"
#include "social/mail/MailSystem.h"
#include "social/mail/SystemMailInitData.h"
#include "social/screens/chat/MailGroupInviteUI.h"
#include "tables/growth/TalentSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tools/loadtest/Agreement.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/store/Offers.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "tools/standin/rules/world/Target.h"
#include "tutorial/NewbieSystem.h"
#include "ui/loading/MaskHolders.h"
#include "ui/toggles/CommonToggleView.h"
#include "views/items/StorageItemBindView.h"
#include "world/fleets/FleetInitData.h"
#include "world/map/BookmarkCreateUiInitData.h"
#include "world/screens/fleets/FleetUI.h"

namespace {

using testing::IsEmpty;

class RefusalTest : public ScreenClient {
protected:
    static constexpr int LaboratorySpace = 4, TowerSpace = 9, YardSpace = 21, ShelterSpace = 27;

    // The stock is set after the base class has brought up the client, and is large so that costs
    // do not stand in the way of the second play.
    void SetUp() override {
        ScreenClient::SetUp();
        SetStock({{Food, 900'000}, {Metal, 900'000}, {Oil, 900'000}, {Uranium, 900'000}, {Gold, 100'000}});
        // One press may send several kinds of request. Results of other message types are dropped
        // here, so that the exact counts Try expects hold for the tried type alone.
        server.onResult = [this](const Protocol::Object& request, EErrorCode result) {
            if (request.Type().messageId == _request) _results.push_back(result);
        };
    }

    /// The player does it twice, and the first time the server refuses the request.
    template <class Request>
    void Try(const char* name, const std::function<void()>& play) {
        // The action runs twice from different starting points, so it must cope with whatever the
        // refused run left behind, such as a window that is still open. It must also send exactly
        // one request of type Request per run, because the list of results is matched as a whole.
        SCOPED_TRACE(name);
        // Hints from earlier steps would otherwise still be on show and be taken for the message
        // about this refusal.
        LetHintsLeave();
        _request = Request::Schema.messageId;
        _results.clear();
        // The refusal is spent by the first play. Preparations of a test therefore belong outside
        // Try, or they could use it up if they send the same message.
        server.Spoil(_request, Standin::Fault::Refuse);
        play();
        // One entry that is not a success. An action that sent nothing fails here just like one
        // that sent its request twice.
        EXPECT_THAT(_results, testing::ElementsAre(testing::Ne(EErrorCode::eEC_Success)));
        const auto hintsOfRefusal = Hints();
        // A refusal may be told by a passing hint or by a message box; either will do.
        EXPECT_TRUE(!hintsOfRefusal.empty() || Utility::MessageBoxManager::Instance()->IsShowing())
            << "the player reads something";
        // The reward window and the power animation are what the player sees after a gain, so
        // neither may show up now.
        EXPECT_FALSE(Windows().IsShow(UIName::AnimatedRewardUI));
        EXPECT_FALSE(IsSeen(Window(UIName::PowerUpUI), "PowerAnimator"));
        // A mask still held or touch input still switched off would shut the player out of the
        // second try, even though the refusal itself was reported.
        EXPECT_THAT(WhoHoldsTheMask(), IsEmpty());
        EXPECT_TRUE(world.Service<Engine::Fingers>().IsEnabled());
        // Compares what the client holds with the server's record of the player. A change that the
        // client booked ahead of the answer and did not take back would leave a difference.
        EXPECT_THAT(LoadTest::Differences(Manager(), OnServer()), IsEmpty());

        // Lets the refusal's hints go, so that the hints read after the second play belong to that
        // play.
        LetHintsLeave();
        play();
        // The list is not cleared between the plays: its first entry is the refusal already
        // checked above, its second the answer to the repeated action.
        EXPECT_THAT(_results, testing::ElementsAre(testing::_, EErrorCode::eEC_Success));
        // No text shown on success may also have been shown on refusal. If both plays say "Done",
        // this fails; if the granted play says nothing, there is nothing to compare.
        for (const std::string& hint : Hints()) EXPECT_THAT(hintsOfRefusal, testing::Not(testing::Contains(hint)));
        EXPECT_THAT(LoadTest::Differences(Manager(), OnServer()), IsEmpty());
    }

    // The data counts only when the window is not yet shown; an open window is returned as it is,
    // with its earlier data. Where a play needs other data, the test has to destroy the window
    // first.
    Engine::SceneObject& Open(UIName name, const Engine::DataPtr& data = nullptr) {
        if (!Windows().IsShow(name)) Windows().Show(name, data);
        return Await(name);
    }
    // The widget's own object must carry a Button. The time played afterwards gives the request
    // and its answer a chance to pass before the caller looks at the outcome.
    void Press(Engine::Component& widget) {
        widget.Get<Engine::Button>()->Press();
        PlayFor(0.3);
    }
    using ScreenClient::Press;
    /// A level of a research, whatever it takes.
    void Reach(int techLevelId) {
        // The level goes into the server's record as well as into the notice. With the notice
        // alone the client would know a level that the server does not, and the comparison in Try
        // would fail.
        OnServer().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId.push_back(techLevelId);
        Wire::MSG_GS2CL_TECH_UPDATE_NOTIFY notice;
        notice.techLevelId = techLevelId;
        OnServer().Notify(notice);
        PlayFor(5);
    }
    // Waits before looking, since a question may take a moment to appear. Without a question it
    // does nothing, so the same action works for buttons that ask and those that do not.
    void AgreeIfAsked() {
        PlayFor(0.6);
        if (IsAsked()) Agree();
    }

private:
    // 24 steps of 0.25 make 6 seconds of game time in coarse strides, enough for hints to run out;
    // the short play afterwards lets the frames settle.
    void LetHintsLeave() {
        for (int frame = 0; frame < 24; ++frame) world.Step(0.25);
        PlayFor(0.2);
    }
    // Hint objects can still be in the scenes while inactive. They are skipped, so that text no
    // longer on show is not counted.
    std::vector<std::string> Hints() {
        std::vector<std::string> texts;
        for (auto* const hint : world.GetScenes().FindAll<HintItem>())
            if (hint->GetObject().IsActive()) texts.push_back(hint->HintText().Text());
        return texts;
    }

    // Message id under trial, read by the handler from SetUp. It stays set after Try returns;
    // results recorded between two trials do no harm, because the next Try clears the list.
    int _request = 0;
    // Answers in order of arrival since the current Try began: the refusal first, then the
    // success.
    std::vector<EErrorCode> _results;
};

TEST_F(RefusalTest, Workers) {
    Try<Wire::MSG_CL2GS_ALLOCATE_WORKS_BUREAU_REQUEST>("change the policy", [this] {
        auto& window = Open(UIName::WorksBureauUI);
        // The policy is chosen anew in each play, and the request leaves with the confirm button,
        // so a refused choice is simply made and confirmed again.
        for (const auto* const card : window.GetAllInChildren<WorksPolicyViewer>())
            if (card->Policy == WorkingPolicy::Repair) card->toggle->Press();
        PlayFor(1);
        Press(window, "confirmButton");
    });
}

TEST_F(RefusalTest, Research) {
    constexpr int Farming = 100101;
    SetLevel(LaboratorySpace, 3);
    const auto press = [this](const char* button) {
        Press(Open(UIName::TechUpgradeUI,
                   std::make_shared<TechUpgradeInitData>(TableManager::TechSettings::Get(Farming), false)),
              button);
        AgreeIfAsked();
    };
    // The order matters. Finishing at once completes a level and leaves nothing running, so the
    // next step can begin another, and cancelling needs the research that step began.
    Try<Wire::MSG_CL2GS_TECH_AT_ONCE_REQUEST>("finish short work at once", [&] { press("startFree"); });
    Try<Wire::MSG_CL2GS_TECH_LEVEL_UP_REQUEST>("begin", [&] { press("start"); });
    Try<Wire::MSG_CL2GS_TECH_CANCEL_REQUEST>("cancel", [&] { press("cancel"); });
    // The cancelled research is gone, so another is started outside Try. The next line
    // dereferences the running schedule and needs it to exist.
    press("start");
    // Brings the remaining time down to the span that may be finished for free, which is when the
    // window's finish button applies.
    LeaveOf(*Get<ScheduleSystem>().TryGetScheduleByType(EScheduleType::eResearch), FreeTime());
    Try<Wire::MSG_CL2GS_TECH_FREE_FINISH_REQUEST>("finish for free", [&] { press("finish"); });
}

TEST_F(RefusalTest, Talents) {
    // This changes the server's record alone; the client learns of the points with the next
    // notice, which the stock change below brings about.
    OnServer().Number("talent points") += 5;
    SetStock({{Food, 1}});  // after which the server tells them
    Try<Wire::MSG_CL2GS_TALENT_LEVEL_UP_REQUEST>("learn", [this] {
        auto& window = Open(UIName::TalentUI);
        // The talent is picked through the tree's handler rather than by a press on its icon; the
        // upgrade button then acts on the picked one.
        window.Get<TalentTreeUI>()->OnClickItem(*TableManager::TalentSettings::Get(1));
        PlayFor(0.3);
        Press(window, "UpgradeButton");
    });
}

TEST_F(RefusalTest, Shipyard) {
    SetLevel(YardSpace, 3);
    Reach(10041202);
    const auto press = [this](ShipManufactureType work, const char* button) {
        // Production and upgrading have separate windows, both opened for destroyers in the same
        // yard.
        auto& window = Open(work == ShipManufactureType::Upgrade ? UIName::ShipUpgradeUI : UIName::ShipProduceUI,
                            ShipyardInitInfo::Allocate(YardSpace, work, EShipType::EDestroyer));
        // A button out of sight means that no ship is chosen yet, so the first row is pressed.
        // When the window is still open from the refused play, the choice stands and the press is
        // skipped.
        if (!IsSeen(window, button)) Press(*RowsOf<ShipListCell>(window).front()->Get<ShipListCell>());
        PlayFor(0.6);
        Press(window, button);
        AgreeIfAsked();
    };
    constexpr auto Produce = ShipManufactureType::Produce, Upgrade = ShipManufactureType::Upgrade;
    // Laying down leaves work running, which the next step cancels. Buying sends the same message
    // from another button and comes before dismissing, which needs ships to let go.
    Try<Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST>("lay down", [&] { press(Produce, "start"); });
    Try<Wire::MSG_CL2GS_SHIP_CANCEL_SCHEDULE_REQUEST>("cancel", [&] { press(Produce, "cancel"); });
    Try<Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST>("buy", [&] { press(Produce, "atOnce"); });
    // The dialog is looked up in the production window that the previous step left open. Once it
    // is active its button is in sight, so the press below does not choose a row again and the
    // slider's 5 stands.
    Try<Wire::MSG_CL2GS_SHIP_DESTROY_REQUEST>("dismiss", [&] {
        auto& dialog = Find<ShipDissmissView>(Window(UIName::ShipProduceUI), "dismissal").GetObject();
        dialog.SetActive(true);
        Find<Engine::Slider>(dialog, "_slider").SetValue(5);
        press(Produce, "dismiss");
    });
    Try<Wire::MSG_CL2GS_SHIP_UPGRADE_REQUEST>("upgrade", [&] { press(Upgrade, "start"); });
}

TEST_F(RefusalTest, Equipment) {
    Command("pm addpart 11");
    // The first slot is the ship's own; a click on it offers the parts to fit. The loop then
    // clicks all other slots that hold a part. Try allows one request per play, so this relies on
    // the single part granted by the command being the only one on offer.
    Try<Wire::MSG_CL2GS_EQUIPMENT_EQUIP_REQUEST>("fit", [this] {
        auto& window = Open(UIName::ShipyardEquipUI, Engine::MakeData(YardSpace));
        window.Get<ShipyardEquipUI>()->SwitchShip(EShipType::ESubmarine);
        PlayFor(0.5);
        const auto& weapons = window.GetInChildren<PartSetSelector>()->GetObject();
        PartEquipSlot& fitted = *weapons.GetInChildren<PartEquipSlot>();
        fitted.OnClick(fitted);
        PlayFor(0.5);
        for (auto* const slot : weapons.GetAllInChildren<PartEquipSlot>())
            if (slot != &fitted && slot->HasData()) slot->OnClick(*slot);
        PlayFor(0.5);
    });
}

TEST_F(RefusalTest, PowerTowers) {
    constexpr int WarTower = 101, Stone = 28101, Essence = 104;
    SetStock({{Stone, 100}, {Essence, 100}});
    Try<Wire::MSG_CL2GS_BUILD_POWER_TOWER_REQUEST>("produce", [this] {
        Press(Open(UIName::PowerTowerProduceUI).GetInChildren<PowerTowerSettingItem>()->GetObject(), "produceBtn");
    });
    // Needs the production that the step before has begun; its handler is called on the window
    // directly.
    Try<Wire::MSG_CL2GS_CANCEL_BUILD_POWER_TOWER_REQUEST>("cancel", [this] {
        Open(UIName::PowerTowerMainUI).Get<PowerTowerMainUI>()->OnCancelClick();
        AgreeIfAsked();
    });
    // Cancelling left no tower, so one is produced at once, outside Try, for the steps of placing,
    // charging and taking off.
    Get<PowerTowerSystem>().RequestProduceTowerInstant(WarTower);
    PlayFor(0.5);
    // The return type is written out because a lambda would otherwise deduce a plain SceneObject
    // and try to copy the window instead of referring to it.
    const auto open = [this]() -> Engine::SceneObject& {
        return Open(UIName::PowerTowerEquipUI, std::make_shared<PowerTowerEquipUiInitData>(TowerSpace));
    };
    Try<Wire::MSG_CL2GS_PLACE_POWER_TOWER_REQUEST>("place",
                                                   [&] { Press(*open().GetInChildren<PowerTowerInfoItem>()); });
    // Charging and taking off both work on the tower that the granted placing left in this space,
    // so taking off comes last.
    Try<Wire::MSG_CL2GS_CHARGE_POWER_TOWER_REQUEST>("charge", [&] {
        open().Get<PowerTowerEquipUI>()->OnChargeClick();
        AgreeIfAsked();
    });
    Try<Wire::MSG_CL2GS_REMOVE_POWER_TOWER_REQUEST>("take off", [&] {
        open().Get<PowerTowerEquipUI>()->OnRemoveClick();
        AgreeIfAsked();
    });
}

TEST_F(RefusalTest, Shelter) {
    SetLevel(ShelterSpace, 1);
    const auto press = [this](const char* button) { Press(Open(UIName::ShelterUI), button); };
    // The granted play leaves the ships hidden, and that is what the step after it calls back.
    Try<Wire::MSG_CL2GS_SHIP_HIDE_REQUEST>("hide", [&] { press("ConfirmButton"); });
    Try<Wire::MSG_CL2GS_SHIP_CANCEL_HIDE_REQUEST>("call back", [&] { press("CancelButton"); });
}

TEST_F(RefusalTest, CityWall) {
    Reach(10020301);
    Try<Wire::MSG_CL2GS_GATE_SET_TOWER_REQUEST>("choose a tower", [this] {
        // The click on the first tower place opens the selection, and choosing a type there sends
        // the request; no button confirms it.
        auto& window = Open(UIName::CityWallEmmoUI);
        window.GetInChildren<TowerInfoBindView>()->OnClick();
        window.GetInChildren<TowerSelectView>()->OnSelectType(1);
        PlayFor(0.3);
    });
    // Counts across both plays: the refused one presses toggle 1, the granted one toggle 2. The
    // second play thus makes a new choice even if the window still shows the first as chosen.
    // Toggle 0 is passed over, so at least three must exist.
    int option = 0;
    Try<Wire::MSG_CL2GS_GATE_SET_BATTLE_PRIORITY_REQUEST>("choose a priority", [&] {
        auto& window = Open(UIName::CityWallDefenceSetting);
        Find<CommonToggleView>(window, "pageToggle").InitToggleData(1);
        Find<CommonToggleView>(window, "toggleBt").usedToggles[std::size_t(++option)]->Press();
        // There is no confirm button here, so the request has to leave and be answered within this
        // time.
        PlayFor(1.5);
    });
}

TEST_F(RefusalTest, Captains) {
    constexpr int Morrow = 1, Crane = 2;
    // Captains and items are written straight into the server's record. The client knows nothing
    // of them until it reconnects and loads its data anew.
    Standin::Enlist(OnServer(), Crane, 1, 5, 17, 160000);
    Standin::Enlist(OnServer(), 3, 1, 1, 5, 5499);
    Standin::Give(OnServer(), {{31102, 60}, {28801, 5}});
    // Stops the test when the client does not come back, since all steps below need the captains
    // loaded.
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    PlayFor(6);
    const auto& captains = Get<CaptainSystem>();
    Try<Wire::MSG_CL2GS_HIRE_CAPTAIN_REQUEST>("hire", [&] {
        auto& window = Open(UIName::HeadquarterUI, std::make_shared<HeadquarterInitData>(captains.CaptainGroupInst(),
                                                                                         captains.MedalGroupInst()));
        window.GetInChildren<HeadquarterCaptainUI>()->OnClickCaptain();
        PlayFor(1);
        // The captain's window must open exactly when he has joined. After the refusal GetCaptain
        // gives null and the window must be absent; after the second play he is there and it must
        // be shown.
        EXPECT_EQ(Windows().IsShow(UIName::CaptainUI), captains.GetCaptain(Morrow) != nullptr);
    });
    const auto crane = captains.GetCaptain(Crane);
    Try<Wire::MSG_CL2GS_UPGRADE_CAPTAIN_REQUEST>("raise the quality", [&] {
        Press(Open(UIName::CaptainQualityUI, std::make_shared<CaptainQualityUI::UIInitData>(crane, 60)), "upgrade");
        PlayFor(2);
    });
    Try<Wire::MSG_CL2GS_USE_ITEM_REQUEST>("train", [&] {
        auto& window = Open(UIName::CaptainExpItemUseUI, std::make_shared<CaptainExpItemUiInitData>(crane));
        // The first row's item is put to use before confirming. The lookup for "confirm" finds a
        // label, so the button is sought among its parents.
        Press(*RowsOf<StorageItemBindView>(window).front(), "use");
        Press(*Find<Engine::Text>(window, "confirm").GetObject().GetInParents<Engine::Button>());
    });
    Try<Wire::MSG_CL2GS_PROMOTE_CAPTAIN_REQUEST>("promote", [&] {
        Press(Open(UIName::CaptainRankUpUI, std::make_shared<CaptainRankUpUI::UIInitData>(
                                                captains.GetCaptain(3), *TableManager::CaptainSettings::Get(3))),
              "promote");
        PlayFor(2);
    });
    const auto press = [&](const char* button) {
        Press(Open(UIName::CaptainRandomSkillUI, std::make_shared<CaptainRandomSkillUI::UIInitData>(crane)), button);
    };
    // Drawing leaves a candidate skill behind, and the next step can replace the old skill only
    // with such a candidate.
    Try<Wire::MSG_CL2GS_REFRESH_CAPTAIN_SKILL5_CANDIDATE_REQUEST>("draw a skill", [&] { press("draw"); });
    Try<Wire::MSG_CL2GS_REPLACE_CAPTAIN_SKILL5_REQUEST>("take it", [&] { press("replace"); });
}

TEST_F(RefusalTest, Factory) {
    constexpr int FactorySpace = 25, TorpedoTubes = 11, TuningKit = 27801;
    SetLevel(FactorySpace, 5);
    SetStock({{TuningKit, 50}, {27911, 100}, {27912, 100}});
    const auto act = [&](EFactoryType type, const char* panel) {
        auto& window = Open(UIName::FactoryUI, std::make_shared<FactoryInitData>(type));
        // The part is chosen by calling the list's click handler with its id, which does not
        // depend on where the list shows it.
        Find<PartListView>(window, "partList").onItemClick(TorpedoTubes);
        PlayFor(0.3);
        // The button is sought inside the given panel, because the name "act" alone does not say
        // which view of the factory is meant.
        Press(Find<Engine::Transform>(window, panel).GetObject(), "act");
        // After the answer the test goes back page by page until the window is closed. Left open,
        // it would keep its old type, and the next Open would ignore the new one.
        PlayFor(2);
        while (Windows().IsShow(UIName::FactoryUI)) window.Get<FactoryUI>()->OnBack();
    };
    // One action serves two requests: with the part not yet owned it crafts, and once the granted
    // craft has delivered it, the same press upgrades. Enhancing follows when the part exists.
    const auto craft = [&] { act(EFactoryType::CraftOrUpgrade, "craftOrUpgradeView"); };
    Try<Wire::MSG_CL2GS_PART_CRAFT_PART_REQUEST>("craft", craft);
    Try<Wire::MSG_CL2GS_PART_UPGRADE_PART_REQUEST>("upgrade", craft);
    Try<Wire::MSG_CL2GS_PART_ENHANCE_PART_REQUEST>("enhance", [&] { act(EFactoryType::EnHance, "enhanceView"); });
}

TEST_F(RefusalTest, AllianceManagement) {
    const auto write = [](Engine::SceneObject& window, const char* field, const char* text) {
        Find<Engine::InputField>(window, field).SetText(text);
    };
    const auto press = [this](UIName name, const char* button) {
        Press(Open(name), button);
        AgreeIfAsked();
    };
    // Fills in the founding page and answers the question that follows the confirm button. The
    // second call to Open inside press returns the same window, so the names written before are
    // still there.
    const auto found = [&] {
        auto& window = Open(UIName::CreateAndJoinGuildUI);
        Press(window, "foundButton");
        write(window, "GuildName", "Gulls");
        write(window, "AbbreGuildName", "GULL");
        press(UIName::CreateAndJoinGuildUI, "ConfirmButton");
        AgreeIfAsked();  // to the answer
    };
    Try<Wire::MSG_CL2GS_GUILD_CREATE_REQUEST>("found", found);
    Try<Wire::MSG_CL2GS_GUILD_LEAVE_REQUEST>("leave", [&] { press(UIName::GuildManageUI, "LeaveGuildButton"); });
    // The step before ended with the player outside any alliance, so one is founded again, outside
    // Try; all steps below need it.
    found();
    Try<Wire::MSG_CL2GS_GUILD_SET_FLAG_REQUEST>("hoist a flag", [&] { press(UIName::GuildFlagUI, "saveButton"); });
    Try<Wire::MSG_CL2GS_GUILD_SET_DATA_REQUEST>("write a notice", [&] {
        write(Open(UIName::GuildSettingUI), "InputFieldPublicInfo", "Ahoy");
        press(UIName::GuildSettingUI, "ConfirmButton");
    });
    // A second player on the same server. He gets his name before the invitation window opens, so
    // that there is somebody to invite.
    Standin::Player& guest = server.PlayerOf(90);
    Standin::ProfileOf(guest).Name = "Marlow";
    Try<Wire::MSG_CL2GS_GUILD_INVITE_PLAYER_REQUEST>("invite",
                                                     [&] { press(UIName::GuildInvitationUI, "inviteButton"); });
    // The application is placed directly in the alliance's list on the server instead of being
    // sent by the guest. AllianceOf is dereferenced, so this depends on the founding above.
    const auto applicant = std::make_shared<Wire::VerifyPlayerData>();
    applicant->u64PlayerId = guest.Id();
    Standin::AllianceOf(OnServer())
        ->Kept<Wire::MSG_GS2CL_GUILD_GET_VERIFY_LIST_RESPONSE>()
        .verifyPlayerData.push_back(applicant);
    Try<Wire::MSG_CL2GS_GUILD_VERIFY_REQUEST>("admit", [&] { press(UIName::GuildVerifyUI, "permitButton"); });
}

TEST_F(RefusalTest, DailyRewards) {
    // The window is destroyed after every play, as its tab is set by the data it opens with and an
    // open window would stay on the old tab.
    const auto act = [this](SignInUIType tab, const char* button) {
        auto& window = Open(UIName::SignInUI, std::make_shared<SignInUIIniData>(tab));
        PlayFor(0.5);
        if (button) Press(window, button);
        Windows().DestroyUI(UIName::SignInUI);
    };
    // No button is given: showing the tab has to send the request by itself, or Try would find no
    // result.
    Try<Wire::MSG_CL2GS_ATTENDANCE_REWARD_REQUEST>("sign in", [&] { act(SignInUIType::SignIn, nullptr); });
    Standin::FillPiggyBank(OnServer(), 100);
    PlayFor(1);
    Try<Wire::MSG_CL2GS_CASH_FREE_PIGGY_REQUEST>("open the piggy bank", [&] { act(SignInUIType::PiggyBank, "free"); });
    // The reward for purchases needs a purchase first, so the command books one before the store
    // is opened.
    Command("pm buypackage 10001");
    Try<Wire::MSG_CL2GS_TAKE_RECHARGE_STEP_REWARD_REQUEST>("take the reward for purchases",
                                                           [&] { Press(Open(UIName::StoreUI), "collect"); });
}

TEST_F(RefusalTest, Quests) {
    const auto page = [this](QuestToggleType type) -> Engine::SceneObject& {
        return Open(UIName::GovermentUI, std::make_shared<QuestInitData>(type));
    };
    // Ships reported as built complete a quest, which leaves a reward to claim. The refused play
    // must not use it up, as the second play claims it again.
    Standin::ReportDeed(OnServer(), Standin::Deed::BuildShips, 201, 50);
    PlayFor(0.5);
    Try<Wire::MSG_CL2GS_QUEST_GET_REWARD_REQUEST>("claim a reward",
                                                  [&] { Press(page(QuestToggleType::Quest), "ReceiveButton"); });

    // The notice is built from the server's own record. Its list holds pointers, so the loop below
    // changes the chapters in that record as well as in the notice, and both sides agree
    // afterwards.
    Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_NOTIFY chapters;
    chapters.chapterQuestState = OnServer().Kept<Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE>().chapterQuestState;
    for (const auto& chapter : chapters.chapterQuestState) chapter->state = 2;
    OnServer().Notify(chapters);
    // The page lambda sets its tab only on a closed window, so the quest page has to go before the
    // golden quests can be shown.
    Windows().DestroyUI(UIName::GovermentUI);
    PlayFor(0.5);
    // The place is an index into the sorted list, which is fetched anew in each play because
    // accepting or declining reorders it. A list that is too short makes at() throw.
    const auto decide = [&](int place, const char* button) {
        auto& window = page(QuestToggleType::GoldenQuest);
        std::vector<GoldenQuestInfo> quests;
        Get<AchievementSystem>().GoldQuestGroup().GetSortedQuest(quests);
        window.GetInChildren<GoldenQuestController>()->SelectQuest(quests.at(std::size_t(place)));
        PlayFor(0.3);
        Press(window, button);
        AgreeIfAsked();
    };
    // The second quest in the list is accepted, and the next step looks for it at place 0: an
    // accepted quest is expected to move to the front.
    Try<Wire::MSG_CL2GS_GOLD_QUEST_ACCEPT_REQUEST>("accept a quest for gold", [&] { decide(1, "accept"); });
    Try<Wire::MSG_CL2GS_GOLD_QUEST_GIVEUP_REQUEST>("give it up", [&] { decide(0, "giveUp"); });
    // An hour passes in one step so that new quests can be offered. The connection may not outlast
    // such a jump, hence the wait until the client is connected and all its systems are ready.
    const auto awaitOffer = [this] {
        world.Step(3600);
        PlayUntil([] { return Manager().IsGameConnected() && Manager().IsAllSystemReady(); });
        PlayFor(1);
    };
    awaitOffer();
    Try<Wire::MSG_CL2GS_GOLD_QUEST_DELETE_REQUEST>("decline another", [&] { decide(1, "reject"); });
    awaitOffer();
    // Accepted outside Try, so that a running quest exists whose gold can be claimed.
    decide(1, "accept");
    // Which quest was accepted depends on the offer, so deeds of four kinds are reported, 20 of
    // each, to complete whichever is running.
    for (const auto deed :
         {Standin::Deed::DefeatAlien, Standin::Deed::ClearStage, Standin::Deed::TradeAtPort, Standin::Deed::HelpMember})
        Standin::ReportDeed(OnServer(), deed, 0, 20);
    PlayFor(0.5);
    Try<Wire::MSG_CL2GS_GOLD_QUEST_GET_REWARD_REQUEST>("claim its gold", [&] { decide(0, "claim"); });
}

TEST_F(RefusalTest, FirstDays) {
    SetLevel(HeadquartersSpace, 2);
    Try<Wire::MSG_CL2GS_SEVENDAYS_REWARD_EVENT_REQUEST>("claim a reward",
                                                        [&] { Press(Open(UIName::SevenDaysUI), "ReceiveButton"); });
    Try<Wire::MSG_CL2GS_SEVENDAYS_GOLD_FINISH_REQUEST>("finish a quest for gold", [&] {
        // The rows are read again in each play, and the last one is taken as a quest still open.
        const auto quests = RowsOf<SevenDaysListItem>(Open(UIName::SevenDaysUI));
        Press(*quests.back(), "InstantFinishButton");
        AgreeIfAsked();
    });
    // A reference into the server's record. The rewards are marked as taken there and, in the
    // loop, in the client's own data too, since no message carries the change across; marking one
    // side alone would leave them at odds.
    Wire::MSG_GS2CL_SEVENDAYS_INFO_RESPONSE& event = OnServer().Kept<Wire::MSG_GS2CL_SEVENDAYS_INFO_RESPONSE>();
    event.rewardEventId = {101, 102, 103, 201, 202, 203};
    for (const int id : event.rewardEventId) Get<ActivitySystem>().SevenDaysInfo()->AddRewardedEvent(id);
    // The open window was built before the rewards were marked; it has to be opened anew to offer
    // the box.
    Windows().DestroyUI(UIName::SevenDaysUI);
    Try<Wire::MSG_CL2GS_SEVENDAYS_REWARD_GIFT_REQUEST>("open a box", [&] {
        Open(UIName::SevenDaysUI).GetInChildren<TreasureBoxItem>()->OnClick();
        PlayFor(0.5);
    });
}

TEST_F(RefusalTest, Bookmarks) {
    const auto place = std::make_shared<BookmarkCreateUiInitData>();
    const auto save = [&] { Press(Open(UIName::BookmarkCreateUI, place), "save"); };
    Try<Wire::MSG_CL2GS_ADD_BOOKMARK_REQUEST>("add", save);
    // The same data now carries the slot of the bookmark just added, which turns saving from
    // adding into changing. Taking the front needs the granted add before it.
    place->slotId = Get<PlayerSystem>().GetAllBookmark().front()->slotId;
    Try<Wire::MSG_CL2GS_UPDATE_BOOKMARK_REQUEST>("change", save);
    Try<Wire::MSG_CL2GS_DELETE_BOOKMARK_REQUEST>("delete", [&] { Press(Open(UIName::BookmarkUI), "delete"); });
}

TEST_F(RefusalTest, Fleets) {
    using namespace Utility::UI;
    Standin::Kingdom& kingdom = Standin::Kingdom::Of(server);
    Standin::MapField farm;
    farm.tileId = 2103;
    farm.amount = 50000;
    const Standin::Square home = Standin::Target::CapitalOf(OnServer())->place;
    // Looks for a free square about ten squares to the side of the player's capital. With the
    // capital at x 100 the search starts at x 110, so the fleet has a short way to go.
    const Standin::Square place = kingdom.FreePlaceNear({home.x + 10, home.y, 1});
    farm.positionX = place.x;
    farm.positionY = place.y;
    // The id given to the field on the map goes into the window's data, so the field must be added
    // before the window opens.
    const std::uint64_t id = kingdom.Add(farm).areaObjId;
    Try<Wire::MSG_CL2GS_CREATE_TROOP_REQUEST>("set sail", [&] {
        auto& window =
            Open(UIName::FleetUI, std::make_shared<FleetGatheringInitData>(id, place.x, place.y, 1, 50000, false));
        window.Get<FleetUI>()->OnClickShipSetting();
        Press(window, "ConfirmButton");
        PlayFor(2);
        // Checked in both plays: the window closes even when the fleet was refused, and the second
        // play starts from a fresh one.
        EXPECT_FALSE(Windows().IsShow(UIName::FleetUI));
    });
    Try<Wire::MSG_CL2GS_SAVE_DEFAULT_ARMY_SETTING_REQUEST>("store", [&] {
        auto& window = Open(UIName::FleetUI, std::make_shared<FleetPreEditInitData>());
        // A usable confirm button means ships are already chosen, perhaps by the refused play, so
        // the choice is left alone. Otherwise the ships are set first.
        if (IsUsable(window, "ConfirmButton")) return Press(window, "ConfirmButton");
        window.Get<FleetUI>()->OnClickShipSetting();
        Press(window, "ConfirmButton");
    });
}

TEST_F(RefusalTest, AllianceServices) {
    // Both alliances are founded on the server without the client's doing. The warehouse stock and
    // the gift are added there too, and the request for alliance data below lets the client know
    // of them.
    Standin::Alliance& own = Standin::FoundAlliance(OnServer(), "Gulls", "GUL");
    const int terns = Standin::FoundAlliance(server.PlayerOf(78), "Terns", "TRN").Id();
    Standin::TaxForAlliance(own, OnServer(), Food, 100'000);
    Standin::GiveAllianceGift(own, 40202);
    Get<GuildSystem>().RequestGuildInfo();
    PlayFor(1);
    const auto press = [this](Engine::SceneObject& window, const char* toggle) {
        Find<Engine::Toggle>(window, toggle).Press();
        PlayFor(0.3);
    };

    Try<Wire::MSG_CL2GS_CONVERT_GUILD_WAREHOUSE_ITEM_REQUEST>(
        "exchange the stock", [&] { Press(Open(UIName::GuildWarehouseUI), "ExchangeButton"); });
    // The window is destroyed within the play, so the second one reads the setting afresh. A
    // toggle left over from the refused play might already be flipped, and pressing it would ask
    // for the opposite.
    Try<Wire::MSG_CL2GS_SET_GUILD_WAREHOUSE_AUTO_CONVERT_REQUEST>("exchange by itself", [&] {
        press(Open(UIName::GuildWarehouseUI), "AutoConvert");
        Windows().DestroyUI(UIName::GuildWarehouseUI);
        PlayFor(0.5);
    });

    const auto gifts = std::make_shared<GuildUIInitData>();
    gifts->UiType = GuildUIType::Gift;
    Try<Wire::MSG_CL2GS_GUILD_GIFT_REWARD_REQUEST>("open a gift",
                                                   [&] { Press(Open(UIName::GuildUI, gifts), "ReceiveButton"); });
    // Clearing concerns gifts already received, so it follows the step that opened one.
    Try<Wire::MSG_CL2GS_GUILD_GIFT_CLEAR_REQUEST>("clear the gifts",
                                                  [&] { Press(Open(UIName::GuildUI, gifts), "ClearReceivedButton"); });
    Windows().DestroyUI(UIName::GuildUI);

    // Proposes an alliance to the Terns outside Try; the offer is what the next step withdraws.
    Get<GuildSystem>().RequestModifyRelation(terns, EGuildRelation::eAlliance);
    PlayFor(0.5);
    Try<Wire::MSG_CL2GS_GUILD_CANCEL_ALLIANCE_REQUEST>(
        "withdraw", [&] { Press(Open(UIName::GuildRelationManageUI), "CancelButton"); });
    Get<GuildSystem>().RequestModifyRelation(terns, EGuildRelation::eHostile);
    PlayFor(0.5);
    // Uses the window left open by the withdrawal and turns it to the hostile page, where the next
    // step finds its button.
    press(Window(UIName::GuildRelationManageUI), "HostileButton");
    Try<Wire::MSG_CL2GS_GUILD_UPDATE_RELATION_REQUEST>(
        "end the war", [&] { Press(Open(UIName::GuildRelationManageUI), "RemoveButton"); });
}

TEST_F(RefusalTest, AllianceMembers) {
    constexpr int MateAccount = 90;
    Standin::Alliance& own = Standin::FoundAlliance(OnServer(), "Gulls", "GUL");
    // The mate is named and admitted on the server first; the request for alliance data then
    // brings him into the client's member list.
    Standin::ProfileOf(server.PlayerOf(MateAccount)).Name = "Marlow";
    Standin::AdmitToAlliance(own, server.PlayerOf(MateAccount));
    Get<GuildSystem>().RequestGuildInfo();
    PlayFor(1);

    const auto board = std::make_shared<GuildBoardUI::GuildBoardInitData>(own.Id());
    Try<Wire::MSG_CL2GS_GUILD_WRITE_BOARD_REQUEST>("write", [&] {
        auto& window = Open(UIName::GuildBoardUI, board);
        Find<Engine::InputField>(window, "MessageInput").SetText("Ahoy");
        Press(window, "SendMessageButton");
    });
    // Deletes the message that the granted write left on the board.
    Try<Wire::MSG_CL2GS_GUILD_DELETE_BOARD_REQUEST>("delete it", [&] {
        Press(Open(UIName::GuildBoardUI, board), "DeleteButton");
        AgreeIfAsked();
    });
    Windows().DestroyUI(UIName::GuildBoardUI);

    const auto members = std::make_shared<GuildMemberUIInitData>();
    members->guildId = own.Id();
    // Opens the managing panel for a member. Levels are unfolded only while their expand button is
    // in sight, and rows without a visible button are passed over, so the lambda also works on a
    // list already unfolded.
    const auto manage = [&](const char* button) {
        auto& window = Open(UIName::GuildMemberUI, members);
        for (auto* const level : RowsOf<GuildLevelListItem>(window))
            if (IsSeen(*level, "expandButton")) Press(*level, "expandButton");
        for (auto* const member : RowsOf<MemberListItem>(window))
            if (IsSeen(*member, "Button")) Press(*member, "Button");
        Press(Find<Engine::Transform>(window, "ManagerView").GetObject(), button);
    };
    Try<Wire::MSG_CL2GS_GUILD_CHANGE_MEMBER_POSITION_REQUEST>("promote", [&] {
        manage("ThansferButton");
        auto& window = Window(UIName::GuildMemberUI);
        RowsOf<PositionListItem>(window).front()->Get<Engine::Toggle>()->Press();
        Press(Find<Engine::Transform>(window, "PositionView").GetObject(), "ConfirmButton");
        // Closing the window drops the chosen position and the open panels, so the next play
        // starts from the plain list.
        Windows().DestroyUI(UIName::GuildMemberUI);
    });
    // Comes after the promotion because the mate is gone once it is granted.
    Try<Wire::MSG_CL2GS_GUILD_KICK_MEMBER_REQUEST>("expel", [&] {
        manage("KickButton");
        AgreeIfAsked();
        Windows().DestroyUI(UIName::GuildMemberUI);
    });
    Try<Wire::MSG_CL2GS_GUILD_UPDATE_POSITION_REQUEST>("change rights", [&] {
        auto& window = Open(UIName::GuildAuthorityUI);
        // After a refusal the editing window may still be open with the changed right. Pressing
        // the toggle again would undo the change, so the second play only saves.
        if (!Windows().IsShow(UIName::GuildEditAuthorityUI)) {
            Press(*RowsOf<GuildAuthorityListItem>(window).back(), "EditButton");
            Await(UIName::GuildEditAuthorityUI);
            RowsOf<AuthorityEditToggleWithText>(Window(UIName::GuildEditAuthorityUI))
                .front()
                ->Get<Engine::Toggle>()
                ->Press();
        }
        Press(Window(UIName::GuildEditAuthorityUI), "save");
    });
}

// Changes to mail count at once and stay when the server refuses them, so each try needs another mail.
TEST_F(RefusalTest, Mail) {
    // Six mails cover the steps: reading uses two, keeping two, and deleting two, one for each
    // play. Releasing takes up the two that were kept, so it needs none of its own.
    for (const char* const title : {"1", "2", "3", "4", "5", "6"}) Standin::SendSystemMail(OnServer(), title, {"Ahoy"});
    PlayFor(0.5);
    const auto open = [this](bool isKept) -> Engine::SceneObject& {
        MailModel::Groups mails;
        Get<MailSystem>().MailModelInst().GetMailGroupListByIndex(MainSystemMailType::System, mails);
        // For kept mails, those not kept are dropped. Otherwise kept and read ones are dropped,
        // and since opening a mail reads it, the next play gets a different one.
        std::erase_if(mails, [=](const auto& mail) {
            return isKept ? !mail->Collect() : mail->Collect() || mail->UnreadCount() == 0;
        });
        // The window shows the list it was opened with, so it is closed first; index 0 then means
        // the first mail that passed the filter.
        if (Windows().IsShow(UIName::SystemMailUI)) Windows().DestroyUI(UIName::SystemMailUI);
        return Open(UIName::SystemMailUI, std::make_shared<SystemMailUIInitData>(0, mails));
    };
    Try<Wire::MSG_CL2GS_MAIL_READ_REQUEST>("read", [&] { open(false); });
    Try<Wire::MSG_CL2GS_MAIL_COLLECT_REQUEST>("keep", [&] { Press(open(false), "keep"); });
    Try<Wire::MSG_CL2GS_MAIL_CANCEL_COLLECT_REQUEST>("release", [&] { Press(open(true), "release"); });
    Try<Wire::MSG_CL2GS_MAIL_DELETE_REQUEST>("delete", [&] { Press(open(false), "delete"); });
}

TEST_F(RefusalTest, Chat) {
    Standin::Alliance& own = Standin::FoundAlliance(OnServer(), "Gulls", "GUL");
    Standin::ProfileOf(server.PlayerOf(78)).Name = "Bob";
    Standin::AdmitToAlliance(own, server.PlayerOf(78));
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    PlayFor(6);
    const auto write = [this](const std::shared_ptr<ChatUIInitData>& data) {
        // An open chat window would keep its former channel or group, as Open ignores the data of
        // a window already shown.
        if (Windows().IsShow(UIName::ChatUI)) Windows().DestroyUI(UIName::ChatUI);
        auto& window = Open(UIName::ChatUI, data);
        Find<Engine::InputField>(window, "MessageInput").SetText("Ahoy");
        Press(window, "SendMessageButton");
    };
    Try<Wire::MSG_CL2GS_CHAT_REQUEST>("speak", [&] {
        write(std::make_shared<ChatUIInitData>(ChatUIType::World, Get<ChatSystem>().ChatModelInst()));
    });
    Try<Wire::MSG_CL2GS_PLAYERCHAT_NEW_REQUEST>("begin a group", [&] {
        // The group has no id yet and Bob is only noted as invited; sending the first message is
        // what creates it on the server.
        const auto group = std::make_shared<MailGroupInfo>("", "", EMailType::eMailType_Group, 0);
        group->AddTempInviteMember({"Bob"});
        write(std::make_shared<ChatUIInitData>(group));
    });
    MailModel::Groups threads;
    Get<MailSystem>().MailModelInst().GetMailGroupListByIndex(MainSystemMailType::Message, threads);
    // Exactly one thread: the refused attempt must not leave a group behind in the client, and the
    // granted one must have made it. This also guards the access to the first element below.
    ASSERT_THAT(threads, testing::SizeIs(1));
    const auto invite = [this, id = threads[0]->ID]() -> Engine::SceneObject& {
        return Open(UIName::MailGroupInviteUI,
                    std::make_shared<MailGroupInviteUI::MailGroupInviteInitData>(id, std::nullopt, false));
    };
    Try<Wire::MSG_CL2GS_PLAYERCHAT_GROUP_MEMBER_INVITE_REQUEST>("invite", [&] {
        auto& window = invite();
        Press(window, "SelectAllButton");
        Press(window, "ConfirmButton");
    });
    // Last of the steps, because the player no longer belongs to the group afterwards.
    Try<Wire::MSG_CL2GS_PLAYERCHAT_GROUP_MEMBER_LEAVE_REQUEST>("leave", [&] {
        invite().Get<MailGroupInviteUI>()->OnLeaveClick();
        PlayFor(0.5);
    });
}

TEST_F(RefusalTest, Logbook) {
    using Progress = Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE;
    const auto press = [this](const char* button) { Press(Open(UIName::NewbieQuestUI), button); };
    Try<Wire::MSG_CL2GS_NEWBIE_QUEST_GET_REWARD_REQUEST>("take a quest's reward", [&] { press("_getRewardBtn"); });
    // Marks the quests as rewarded in the server's record alone. The client hears of it through
    // the request for quest data below, before the chapter's reward is tried.
    for (const auto& quest : OnServer().Kept<Progress>().questState)
        quest->state = int(ENewbieQuestFinishState::eAwarded);
    Command("pm addattr gold 1");  // after which the server judges the chapter
    Get<NewbieSystem>().RequestNewbieQuestInfo();
    PlayFor(0.5);
    Try<Wire::MSG_CL2GS_NEWBIE_CHAPTER_QUEST_GET_REWARD_REQUEST>("take the chapter's", [&] { press("_getRewards"); });
}

}  // namespace
