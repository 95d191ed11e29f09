// The city wall in the running port: the towers on it, its fire, and the windows that open beside it.

#include "base/screens/buildings/ScreenClient.h"
#include "defences/scene/CityWallStateDisplayController.h"
#include "defences/scene/CityWallTowerDisplayController.h"
#include "defences/screens/wall/CityWallRepairUI.h"
#include "defences/screens/wall/CityWallTowerEquipUI.h"
#include "defences/screens/wall/TowerInfoBindView.h"
#include "defences/screens/wall/TowerSelectView.h"
#include "defences/wall/CityWallSystem.h"
#include "defences/wall/ETowerType.h"
#include "defences/wall/TowerFormula.h"
#include "engine/motion/Animator.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/WorldMap.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class CityWallSceneTest : public ScreenClient {
protected:
    // In these tech levels the last digit returns in the name of the model: 10020302 gives
    // CannonTower2 and 10020201 gives LaserTower1.
    static constexpr int FirstLaser = 10020201, SecondCannon = 10020302, FirstRocket = 10020401;

    void SetUp() override {
        ScreenClient::SetUp();
        Learn({FirstLaser, SecondCannon});
    }
    void Learn(const std::vector<int>& techLevels) {
        auto& research = OnServer().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>();
        // Replaces the whole list, so levels learned before have to be given again. The server's
        // record is changed and then sent to the client, so that both work from the same research.
        research.techLevelId = {techLevels.begin(), techLevels.end()};
        research.nResult = EErrorCode::eEC_Success;
        Hear(research);
    }
    /// A message that the server would not send by itself.
    template <class Message>
    void Hear(const Message& message) {
        // The message is copied, so a later change to the server's record cannot alter one already
        // handed over.
        Manager().OnReceiveMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(Message::Schema.messageId,
                                                                                  std::make_shared<Message>(message)));
        PlayFor(0.5);
    }
    CityWallTowerDisplayController& Towers() {
        return *Entry().SpaceController()->GetObject().GetInChildren<CityWallTowerDisplayController>();
    }
    /// What stands on the four places.
    std::vector<std::string> OnWall() {
        std::vector<std::string> models;
        for (const char* const place : {"Slot_tower", "Slot_tower2", "Slot_tower3", "Slot_tower4"}) {
            const auto children = Find<Engine::Transform>(Towers(), place).Children();
            // A single child is given by its name, and "Empty" is such a child. Otherwise the
            // number of children is given, so "0" is a bare place and "2" would be two models on
            // one.
            models.push_back(children.size() == 1 ? children[0]->GetObject().Name() : std::to_string(children.size()));
        }
        return models;
    }
    static CityWallTowerEquipUI& Window() {
        return *ScreenClient::Window(UIName::CityWallEmmoUI).Get<CityWallTowerEquipUI>();
    }
};

TEST_F(CityWallSceneTest, TheTowersThatThePlayerChoosesStandOnTheWall) {
    EXPECT_THAT(OnWall(), ElementsAre("Empty", "Empty", "Empty", "Empty"));
    Windows().Show(UIName::CityWallEmmoUI);
    const Engine::SceneObject& screen = Await(UIName::CityWallEmmoUI);
    screen.GetAllInChildren<TowerInfoBindView>().at(1)->OnClick();
    PlayFor(1);
    TowerSelectView& choice = *screen.GetInChildren<TowerSelectView>();
    // Only the type is chosen here; the level follows from the research, hence CannonTower2.
    choice.OnSelectType(int(ETowerType::CannonToDS));
    PlayFor(0.5);
    EXPECT_THAT(OnWall(), ElementsAre("Empty", "CannonTower2", "Empty", "Empty"));
    // Choosing the type that already stands there takes it down again.
    choice.OnSelectType(int(ETowerType::CannonToDS));
    PlayFor(0.5);
    EXPECT_THAT(OnWall(), ElementsAre("Empty", "Empty", "Empty", "Empty"));

    // One number for each place: 2 puts up a laser, 1 a cannon, and 0 leaves the place empty.
    Get<CityWallSystem>().SendTowerSetting(2, 0, 0, 1);
    PlayFor(0.5);
    EXPECT_THAT(OnWall(), ElementsAre("LaserTower1", "Empty", "Empty", "CannonTower2"));

    // Rockets are not researched in this test, so the player is expected to be asked something,
    // and no complaint may be logged.
    choice.OnSelectType(int(ETowerType::RocketToSub));
    PlayFor(0.6);
    EXPECT_TRUE(IsAsked());
    EXPECT_THAT(world.complaints, IsEmpty());

    // The back key leads from the choice to the ammunition, and from there to the port.
    Windows().OnEscape();
    EXPECT_FALSE(choice.GetObject().IsActive());
    Windows().OnEscape();
    PlayFor(0.5);
    EXPECT_FALSE(Windows().IsShow(UIName::CityWallEmmoUI));
}

TEST_F(CityWallSceneTest, ATypeThatIsResearchedMeanwhileCanBeChosen) {
    Windows().Show(UIName::CityWallEmmoUI);
    const Engine::SceneObject& screen = Await(UIName::CityWallEmmoUI);
    screen.GetAllInChildren<TowerInfoBindView>().at(0)->OnClick();
    // The research arrives after the place was clicked, so the choice has to take up the new type
    // without a second click.
    Learn({FirstLaser, SecondCannon, FirstRocket});
    screen.GetInChildren<TowerSelectView>()->OnSelectType(int(ETowerType::RocketToSub));
    PlayFor(0.6);
    EXPECT_THAT(OnWall(), ElementsAre("RocketTower1", "Empty", "Empty", "Empty"));
}

TEST_F(CityWallSceneTest, OfTwoModelsForOnePlaceTheLaterCounts) {
    Towers().RefreshSpecifyIndex(0, 4200031, true);
    // No time is played between the calls, so the later one has to win over a model still on its
    // way; "2" would mean that both were placed. Id 0 leaves the place without even "Empty".
    Towers().RefreshSpecifyIndex(0, 4200041, true);
    Towers().RefreshSpecifyIndex(1, 4200031, true);
    Towers().RefreshSpecifyIndex(1, 0, true);
    PlayFor(0.5);
    EXPECT_THAT(OnWall(), ElementsAre("MissileTower1", "0", "Empty", "Empty"));
}

TEST_F(CityWallSceneTest, TheGateShowsThatItBurns) {
    auto& display = *Entry().SpaceController()->GetObject().GetInChildren<CityWallStateDisplayController>();
    const auto states = [&display] {
        std::string states;
        // The text stays empty while there is no animator beneath the display, which is how a gate
        // without fire shows.
        for (const auto* const animator : display.GetObject().GetAllInChildren<Engine::Animator>())
            states += std::string(animator->GetCurrent().state.Text()) + " ";
        return states;
    };
    const auto hear = [this](EGateState state) {
        Wire::MSG_GS2CL_GATE_INFO_NOTIFY notice;
        notice.gateInfo = std::make_shared<Wire::GateInfo>();
        notice.gateInfo->state = state;
        Hear(notice);
    };
    EXPECT_EQ(states(), "");
    hear(EGateState::eBurning);
    EXPECT_EQ(states(), "Begin Begin ");
    hear(EGateState::eRecovering);
    // Of the two animators the first has gone on to End, while the second is still in Begin.
    EXPECT_EQ(states(), "End Begin ");
}

TEST(TowerFormulaTest, BonusesAreSharesOfTheTowersOwnAttack) {
    EXPECT_EQ(TowerFormula::GateAttack(100, 0.5f, 0.25f, 0.25f), 200);
    EXPECT_EQ(TowerFormula::GateAttack(3, 0.1f, 0, 0), 3);
}

}  // namespace
