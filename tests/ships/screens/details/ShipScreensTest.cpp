/*
 * Plays a client and its server through the windows that show ships: the sheet of figures, the
 * window for a shared ship and the equipment window. The tests open them through Windows() or
 * Share, drive them by presses, events and direct calls, and let PlayFor give animations and
 * server answers their time before they read anything. They also watch what lies behind, as the
 * main UI and the port's camera must give way to a ship window and come back when it closes.
 */
#include "base/screens/buildings/ScreenClient.h"
#include "events/catalogue/PartEvents.h"
#include "protocol/messages/Battles.h"
#include "render/camera/CameraControllerBase.h"
#include "render/post/RenderSystem.h"
#include "ships/ShipShareInitData.h"
#include "ships/ShipSystem.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/details/ShipAttrView.h"
#include "ships/screens/details/ShipDetailContentFiller.h"
#include "ships/screens/details/ShipPreview.h"
#include "ships/screens/details/ShipSharePartDisplay.h"
#include "ships/screens/details/ShipShareUI.h"
#include "ships/screens/equipment/ShipyardEquipUI.h"
#include "ships/screens/parts/PartSetSelector.h"
#include "ships/screens/parts/PartSettingView.h"
#include "tables/ships/PartSettings.h"
#include "ui/scroll/CollapseSection.h"
#include "views/items/DetailFormUiInitData.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Not;

class ShipScreensTest : public ScreenClient {
protected:
    static constexpr int Destroyer = 204, Gun = 21, Armour = 22;

    // Takes the level before the quality, while PartInfoBind takes the quality first. Part
    // dereferences the table row, so the id must exist in the tables.
    static std::shared_ptr<PartInfoBind> Part(int id, int level = 0, int quality = 1) {
        return std::make_shared<PartInfoBind>(*TableManager::PartBaseSettings::Get(id), quality, level);
    }
    Engine::SceneObject& Share(int shipId, std::vector<std::shared_ptr<PartInfoBind>> parts) {
        Windows().Show(UIName::ShipShareUI, std::make_shared<ShipShareInitData>(shipId, std::move(parts)));
        PlayFor(1.5);
        return Window(UIName::ShipShareUI);
    }
    static std::vector<std::string> TextsOf(const Engine::SceneObject& object) {
        std::vector<std::string> texts;
        for (const auto* const text : object.GetAllInChildren<Engine::TextGraphic>()) texts.push_back(text->GetText());
        return texts;
    }
    ShipPreview& Preview() { return *world.GetScenes().FindAll<ShipPreview>().at(0); }
    // Each touch event gets a frame of its own, so that the movement is seen between the press and
    // the release.
    void Drag(float pixels) {
        auto& input = world.Service<Engine::Input>();
        input.TouchDown(0, {300, 300});
        world.Step();
        input.TouchMove(0, {300 + pixels, 300});
        world.Step();
        input.TouchUp(0, {300 + pixels, 300});
        world.Step();
    }
};

TEST_F(ShipScreensTest, TheSheetListsTheFiguresOfAShipWithTheFittedParts) {
    // Copies the texts and then destroys the window, so that the next call builds the sheet anew
    // with the parts fitted by then.
    const auto figures = [this](EShipType type, int level) {
        const auto data = std::make_shared<DetailFormUiInitData>();
        data->contentFiller = std::make_shared<ShipDetailContentFiller>(type, level);
        Windows().Show(UIName::AbilityFormUI, data);
        const std::vector<std::string> texts = TextsOf(Await(UIName::AbilityFormUI));
        Windows().DestroyUI(UIName::AbilityFormUI);
        return texts;
    };
    const auto bare = figures(EShipType::EDestroyer, 3);
    EXPECT_THAT(bare, IsSupersetOf({"船艦種類", "Destroyer", "等級", "3", "攻擊速度"}));
    // The part must be owned before it can be fitted. The wait after the request leaves time for
    // the server's answer, which the next sheet depends on.
    Command("pm addpart 21");
    Get<ShipSystem>().RequestEquipmentEquip(EShipType::EDestroyer, 0, Gun);
    PlayFor(0.5);
    EXPECT_NE(figures(EShipType::EDestroyer, 3), bare);
    // There is no destroyer of level 9, and the filler answers with an empty list.
    EXPECT_EQ(ShipDetailContentFiller(EShipType::EDestroyer, 9).GetItemCount(), 0);
}

TEST_F(ShipScreensTest, ASharedShipCoversThePortUntilItIsClosed) {
    // Camera and position are noted before the window opens, to be compared after it has closed.
    Engine::Camera* const portCamera = RenderSystem::GetTargetCamera();
    const Engine::Vector3 place = Rig().cameraTranslateTransform->Position();
    const Engine::SceneObject& window = Share(Destroyer, {Part(Gun)});
    EXPECT_EQ(RenderSystem::GetTargetCamera(), Preview().usedCamera.Get());
    EXPECT_FALSE(portCamera->IsActiveAndEnabled());
    EXPECT_FALSE(Windows().IsShow(UIName::MainUI));

    const Engine::Vector3 eye = Preview().usedCamera->GetTransform().Position();
    // The drag must turn the preview only. That the port stayed where it was is checked after
    // closing, and the last drag shows that the port takes input again.
    Drag(200);
    EXPECT_GT(Distance(Preview().usedCamera->GetTransform().Position(), eye), 5);

    Press(window, "Close");
    PlayFor(0.5);
    EXPECT_THAT(world.GetScenes().FindAll<ShipPreview>(), IsEmpty());
    EXPECT_EQ(RenderSystem::GetTargetCamera(), portCamera);
    EXPECT_TRUE(portCamera->IsActiveAndEnabled());
    EXPECT_TRUE(Windows().IsShow(UIName::MainUI));
    EXPECT_EQ(Rig().cameraTranslateTransform->Position(), place);
    Drag(200);
    EXPECT_NE(Rig().cameraTranslateTransform->Position(), place);
}

TEST_F(ShipScreensTest, PartsAddUpAndOnlyFiveMakeASet) {
    const auto textsWith = [this](std::initializer_list<int> ids) {
        std::vector<std::shared_ptr<PartInfoBind>> parts;
        for (const int id : ids) parts.push_back(Part(id, 5, 2));
        // Hidden texts are included, because the sheet is read without opening the details first.
        const auto& sheet = *Share(Destroyer, std::move(parts)).GetInChildren<ShipAttrView>(Engine::Inactive::Include);
        std::vector<std::string> texts;
        for (const auto* const text :
             sheet.GetObject().GetAllInChildren<Engine::TextGraphic>(Engine::Inactive::Include))
            texts.push_back(text->GetText());
        Windows().DestroyUI(UIName::ShipShareUI);
        return texts;
    };
    // One gun of level 5 and quality 2 gives a figure of 36, and two of them give 72, so equal
    // parts add up.
    EXPECT_THAT(textsWith({21}), Contains(HasSubstr("36")));
    EXPECT_THAT(textsWith({21, 21}), Contains(HasSubstr("72")));
    // Four parts leave the general headings. With the fifth the set is complete, and the headings
    // name what was reached: level 5, and FINE for quality 2.
    EXPECT_THAT(textsWith({21, 22, 23, 24}), IsSupersetOf({"ALL PARTS ENHANCED", "ALL PARTS OF ONE QUALITY"}));
    EXPECT_THAT(textsWith({21, 22, 23, 24, 25}), IsSupersetOf({"ALL PARTS ENHANCED TO 5", "ALL PARTS FINE"}));
}

TEST_F(ShipScreensTest, OfASharedShipOnlyWhatTheTablesKnowIsShown) {
    const auto unknown = Part(Gun);
    // Built from a known part and given the unknown id afterwards, since Part needs a row in the
    // tables.
    unknown->Id = 999;
    // The unknown part and the null are dropped. Of the six left, the first five count, so the
    // last gun with its level and quality of 5 must not show in the power or the headings.
    const Engine::SceneObject& window =
        Share(Destroyer, {unknown, nullptr, Part(Gun, 1, 2), Part(Armour, 2, 2), Part(23, 1, 3), Part(24, 1, 2),
                          Part(25, 1, 2), Part(Gun, 5, 5)});
    window.Get<ShipShareUI>()->OnClickDetail();
    PlayFor(0.5);
    // The gun and parts 24 and 25 share level 1 and quality 2 and count for the same power, hence
    // the 3. Part 23 has quality 3, but the set is named after the lowest, which is FINE.
    const int power = 3 * Part(Gun, 1, 2)->Power() + Part(Armour, 2, 2)->Power() + Part(23, 1, 3)->Power();
    EXPECT_EQ(TextOf(window, "_equipPower"), Core::Format("+ {0:#,0}", power));
    EXPECT_THAT(TextsOf(window), Contains("ALL PARTS FINE"));
    EXPECT_THAT(TextsOf(window), Contains("ALL PARTS ENHANCED"));
    Windows().DestroyUI(UIName::ShipShareUI);

    const Engine::SceneObject& withOnePart = Share(Destroyer, {Part(Gun)});
    withOnePart.Get<ShipShareUI>()->OnClickDetail();
    PlayFor(0.5);
    EXPECT_THAT(TextsOf(withOnePart), Not(Contains("ALL PARTS ENHANCED"))) << "it would stand over nothing";
    Windows().DestroyUI(UIName::ShipShareUI);
    // Neither id gives a ship that can be shown: the window must not open, and the main UI must
    // stay.
    for (const int ship : {999, 501}) {
        Share(ship, {});
        EXPECT_FALSE(Windows().IsShow(UIName::ShipShareUI)) << ship;
        EXPECT_TRUE(Windows().IsShow(UIName::MainUI)) << ship;
    }
}

TEST_F(ShipScreensTest, ALabelShowsWhileItsPartIsInSight) {
    const Engine::SceneObject& window = Share(Destroyer, {Part(Gun), Part(Armour)});
    // Turning by itself would move the camera away from the angles that are set below.
    Preview().canAutoRotate = false;
    const auto isSeen = [&](const char* label) {
        return Find<Engine::CanvasGroup>(Find<ShipSharePartDisplay>(window, label), "_partTransform").Alpha() > 0.9f;
    };
    const auto seenFrom = [&](float yaw) {
        // Turns the camera's parent, which swings the camera round the ship. The wait lets the
        // labels fade, as only an alpha above 0.9 counts as seen.
        Preview().usedCamera->GetTransform().Parent()->SetLocalEulerAngles({0, yaw, 0});
        PlayFor(1.6);
        std::string labels;
        for (const char* const label : {"weapon", "armor", "engine"})
            if (isSeen(label)) labels.append(" ").append(label);
        return labels;
    };
    EXPECT_EQ(seenFrom(90), " weapon");
    EXPECT_EQ(seenFrom(270), " armor");
    EXPECT_EQ(seenFrom(0), "");
    // Back at the first angle the label must return, so hiding it was not final.
    EXPECT_EQ(seenFrom(90), " weapon");
}

TEST_F(ShipScreensTest, TheEquipmentWindowShowsEachShipAndFitsItsParts) {
    constexpr int Torpedo = 11;
    Command(Core::Format("pm addpart {0}", Torpedo));
    Windows().Show(UIName::ShipyardEquipUI, Engine::MakeData(21));
    const Engine::SceneObject& window = Await(UIName::ShipyardEquipUI);
    EXPECT_FALSE(Windows().IsShow(UIName::MainUI));
    EXPECT_EQ(RenderSystem::GetTargetCamera(), Preview().usedCamera.Get());

    auto& screen = *window.Get<ShipyardEquipUI>();
    screen.SwitchShip(EShipType::ESubmarine);
    EXPECT_TRUE(IsSeen(window, "parts"));
    // Level 2 of the submarine is locked, so the notice takes the place of the parts.
    screen.SwitchLevel(1);
    EXPECT_EQ(TextOf(window, "level"), "2");
    EXPECT_TRUE(IsSeen(window, "locked"));
    EXPECT_FALSE(IsSeen(window, "parts"));
    // Going to another ship and back must keep the level that was chosen for the submarine.
    screen.SwitchShip(EShipType::EDestroyer);
    screen.SwitchShip(EShipType::ESubmarine);
    EXPECT_EQ(TextOf(window, "level"), "2");
    // The second step down would lead below level 1, and the level must stop there.
    screen.SwitchLevel(-1);
    screen.SwitchLevel(-1);
    EXPECT_EQ(TextOf(window, "level"), "1");

    Press(window, "_detailButton");
    EXPECT_EQ(TextOf(window, "_equipPower"), "+ 0");
    // The event stands for the player's choice in the list. The window has to send the request,
    // and the power changes once the part is in use.
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(ShipyardEquipEvent::EquipPart(Part(Torpedo)));
    PlayFor(0.5);
    EXPECT_TRUE(Get<ShipSystem>().IsPartInUse(Torpedo));
    EXPECT_NE(TextOf(window, "_equipPower"), "+ 0");
    // Takes the part away in the server's own data, without a message to the client. Cutting the
    // connection then makes the client fetch the state again, and the open window must follow it.
    OnServer().Kept<Wire::MSG_GS2CL_EQUIPMENT_RESPONSE>().shipEquipmentInfo.at(0)->equipmentList.at(0) = 0;
    server.Cut(OnServer());
    // Both conditions are needed: the part is gone and the systems have finished starting again.
    // The wait gives up at 60.
    ASSERT_TRUE(PlayUntil([] { return !Get<ShipSystem>().IsPartInUse(Torpedo) && Manager().IsAllSystemReady(); }, 60));
    PlayFor(0.5);
    EXPECT_EQ(TextOf(window, "_equipPower"), "+ 0");

    const auto isListOpen = [&] {
        return std::ranges::any_of(window.GetAllInChildren<CollapseSection>(), &CollapseSection::IsExpended);
    };
    Press(window, "_detailButton");
    window.GetInChildren<PartSetSelector>()->OnExpand();
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(ShipyardEquipEvent::ViewPartInfo(Part(Torpedo)));
    PlayFor(0.5);
    EXPECT_TRUE(IsSeen(window, "_itemInfoPopUp") && isListOpen());
    // Escape closes one layer at a time. The first goes to the part's pop-up and leaves the list
    // open; the second closes the list. The window itself is still there after both.
    for (const bool isFirst : {true, false}) {
        Windows().OnEscape();
        PlayFor(0.5);
        EXPECT_FALSE(IsSeen(window, "_itemInfoPopUp"));
        EXPECT_EQ(isListOpen(), isFirst);
    }
    EXPECT_TRUE(Windows().IsShow(UIName::ShipyardEquipUI));

    Press(window, "_backButton");
    // Closing takes a while, so the test waits for the main UI before it checks that the window is
    // gone and the port's camera is in use again.
    ASSERT_TRUE(PlayUntil([] { return Windows().IsShow(UIName::MainUI); }, 5));
    PlayFor(0.5);
    EXPECT_FALSE(Windows().IsShow(UIName::ShipyardEquipUI));
    EXPECT_EQ(RenderSystem::GetTargetCamera(), Rig().mainCamera.Get());
    EXPECT_TRUE(Rig().mainCamera->IsActiveAndEnabled());
}

}  // namespace
