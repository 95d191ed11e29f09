// The stone's icon, the home button and the ships at the command centre.

#include "base/camera/CameraMoveEvents.h"
#include "base/scene/camera/MainSceneCameraController.h"
#include "base/screens/hud/CommandCenterShipDisplayController.h"
#include "base/screens/hud/HomeBtnOnMainUi.h"
#include "base/screens/hud/MineIconWithAmountText.h"
#include "base/screens/hud/PortScreen.h"
#include "engine/template/Template.h"
#include "ships/ShipSystem.h"
#include "ships/scene/models/AvatarConfig.h"
#include "tables/items/ItemSettings.h"

namespace {

class PortWidgetsTest : public PortScreen {
protected:
    void SetUp() override { Enter(); }
};

TEST_F(PortWidgetsTest, AStonesIconFollowsTheStock) {
    Engine::SceneObject& object = world.Service<Engine::Templates>()
                                      .Read(R"(Screen MineIconWithAmountText
  Image iconImage
  Text amountText
  Text levelText
  Box canTransformHint)",
                                            "Stone")
                                      ->Instantiate();
    auto& icon = *object.Get<MineIconWithAmountText>();
    // Joins the amount and a "!" for the visible hint, so that one comparison covers both.
    const auto shown = [&] {
        return TextOf(ObjectNamed(object, "amountText")) +
               (ObjectNamed(object, "canTransformHint").IsActive() ? "!" : "");
    };
    const TableManager::ItemSetting& best = *TableManager::ItemSettings::Get(28104);
    // One short of the 10 asked for below, so the amount is coloured and the hint stays away.
    Command("pm additem 28104 9");

    icon.SetItemSetting(best, 10);
    EXPECT_EQ(shown(), "<color=#F47C7CFF>9</color>/10");
    EXPECT_EQ(TextOf(ObjectNamed(object, "levelText")), "IV");
    // The icon is not called again: it has to notice the new stock by itself.
    Command("pm additem 28104 1");
    EXPECT_EQ(shown(), "10/10!");
    // An explicit nullopt is not the same as leaving the argument out. With 10 in stock both drop
    // the "/10", but nullopt shows no hint and the default does.
    icon.SetItemSetting(best, std::nullopt);
    EXPECT_EQ(shown(), "10");
    icon.SetItemSetting(best);
    EXPECT_EQ(shown(), "10!");
    Command("pm additem 28104 1990");
    EXPECT_EQ(shown(), "2,000!");
}

TEST_F(PortWidgetsTest, AHomeButtonThatWasHiddenFromTheStartStillFollowsTheCamera) {
    Engine::SceneObject& hidden = Engine::SceneObject::Create("hidden");
    // Under an inactive parent the button has not woken yet when HideAll reaches it.
    hidden.SetActive(false);
    Engine::SceneObject& object = world.Service<Engine::Templates>()
                                      .Read(R"(Box HomeBtnOnMainUi
  Box arrowImageTransform
  Text distanceText)",
                                            "Home")
                                      ->Instantiate(&hidden);
    auto& button = *object.Get<HomeBtnOnMainUi>();
    button.HideAll();
    // Without the inactive parent, the button can stay hidden only through its own state. The
    // camera event must not switch it on.
    object.GetTransform().SetParent(nullptr);
    auto* const camera = world.GetScenes().FindFirst<MainSceneCameraController>();
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
        MainSceneCameraMoveEvent::Allocate(camera, std::nullopt), true);
    EXPECT_FALSE(object.IsActive());
    button.ShowAll();
    EXPECT_TRUE(object.IsActive());
    EXPECT_NE(TextOf(ObjectNamed(object, "distanceText")), "");
}

TEST_F(PortWidgetsTest, ANewPartRebuildsOnlyTheShipThatCarriesIt) {
    auto& display = *world.GetScenes().FindAll<CommandCenterShipDisplayController>().at(0);
    // The reference turns false once its object is destroyed. That tells a rebuilt model from a
    // kept one: the old submarine must be gone with a new one in its berth, while the carrier is
    // still the same object.
    const auto modelAt = [&](const char* berth) {
        return Engine::Ref(ObjectNamed(display.GetObject(), berth).GetTransform().Child(0));
    };
    const auto submarine = modelAt("Submarine"), carrier = modelAt("Carrier");

    // The same part as in the command below; the two numbers must change together.
    constexpr int Hull = 12;
    Command("pm addpart 12");
    Get<ShipSystem>().RequestEquipmentEquip(EShipType::ESubmarine, 1, Hull);
    PlayFor(1);
    EXPECT_FALSE(submarine);
    EXPECT_TRUE(modelAt("Submarine"));
    EXPECT_TRUE(carrier);

    AvatarConfig fitted;
    fitted.armorPartID = Hull;
    fitted.armorPartQuality = 1;
    // The fitted part matches what is on display, so there is nothing to update. Changing the
    // second argument from 1 to 2 is enough to call for an update, though the avatar is the same.
    EXPECT_FALSE(display.CheckUpdateAvatar(EShipType::ESubmarine, 1, fitted));
    EXPECT_TRUE(display.CheckUpdateAvatar(EShipType::ESubmarine, 2, fitted));
}

}  // namespace
