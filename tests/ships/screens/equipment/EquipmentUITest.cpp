/*
 * Drives the equipment screen and its parts the way a player would and checks what appears. The
 * first test loads the whole window from its template, then taps slots and the remove button,
 * letting each tap settle before it looks at panels, questions and the ship system. The other two
 * build a single component from a short text layout and feed it values directly. State carries
 * over from call to call within a test, so the order of the taps and values matters.
 */
#include "ships/screens/equipment/EquipmentUI.h"

#include "captains/PartClient.h"
#include "engine/assets/Assets.h"
#include "ships/ShipSystem.h"
#include "ships/scene/models/AvatarProcessorInterface.h"
#include "ships/screens/equipment/EquipStatusCell.h"
#include "ships/screens/equipment/EquipmentModelSwitcher.h"
#include "ships/screens/equipment/EquipmentRemoveButton.h"
#include "ships/screens/equipment/EquipmentSlotButton.h"

namespace Standin {
namespace {

using testing::HasSubstr;

class EquipmentUITest : public PartClient {
protected:
    static bool IsShown(const Engine::Component& window, std::string_view name) {
        return Find<Engine::Transform>(window, name).GetObject().IsActive();
    }
};

TEST_F(EquipmentUITest, ASlotLeadsToItsPartWhichCanBeTakenOff) {
    GivePart(MainBattery, 1);
    Get<ShipSystem>().RequestEquipmentEquip(EShipType::EBattleShip, 0, MainBattery);
    Settle();
    auto& window = *world.Service<Engine::Assets>()
                        .LoadNow<Engine::Template>("UISceneTemplates/EquipmentUI.template")
                        ->Instantiate()
                        .Get<EquipmentUI>();
    world.Step();
    const auto slots = window.GetObject().GetAllInChildren<EquipmentSlotButton>();
    // The search includes inactive objects, so the button is found whatever panel is showing at
    // this point.
    auto& remove = *window.GetObject().GetInChildren<EquipmentRemoveButton>(Engine::Inactive::Include);
    const auto tap = [&](auto& button) {
        button.OnClick();
        Settle();
    };
    EXPECT_TRUE(IsShown(window, "ShipLookPanel"));
    // Slot 1 was left empty and slot 0 holds MainBattery, so the same two taps lead first to a
    // question and then to a real removal.
    tap(*slots[1]);
    EXPECT_TRUE(IsShown(window, "EquipmentPanel"));
    tap(remove);
    EXPECT_EQ(Question(), "Slot is empty!!");
    Agree();
    tap(*slots[0]);
    tap(remove);
    EXPECT_FALSE(Get<ShipSystem>().IsPartInUse(MainBattery));
    EXPECT_TRUE(IsShown(window, "ShipLookPanel"));

    // In the other mode a tap on a slot is enough.
    tap(remove);
    // Slot 0 was emptied above, so this mode has nothing to take off and says so without opening
    // the equipment panel.
    tap(*slots[0]);
    EXPECT_THAT(Question(), HasSubstr("this slot you selected is empty"));
    Agree();
    slots[0]->SetUnlockSlot(false);
    tap(*slots[0]);
    EXPECT_EQ(Question(), "你點選的裝備尚未解鎖!!");
}

TEST_F(EquipmentUITest, AStatusShowsTheChangeThatEquipmentWouldBring) {
    auto& cell = *Make(
                      "Box +EquipStatusCell EquipStatusCell.MaxValue=2000\n    Box StatusFrontColor width=label\n"
                      "    Box StatusBackColor width=label\n    Text StatusText")
                      .GetInChildren<EquipStatusCell>();
    const auto shown = [&](float value, float equipment) {
        cell.SetValue(value, equipment);
        return Text(cell.GetObject(), "StatusText");
    };
    EXPECT_EQ(shown(1000, 0), "1,000");
    EXPECT_EQ(shown(1000, 200), "+200");
    // The cell remembers that the last call had a share: the first zero after 200 reads "+0", and
    // the next zero returns to the plain value.
    EXPECT_EQ(shown(1000, 0), "+0") << "it had a share before";
    EXPECT_EQ(shown(1000, 0), "1,000");
    EXPECT_EQ(shown(1000, -300), "-300");
    // The loss is taken off before filling: (1000 - 300) / 2000 = 0.35.
    EXPECT_FLOAT_EQ(Find<Engine::Image>(cell, "StatusFrontColor").FillAmount(), 0.35f);
}

TEST_F(EquipmentUITest, TheNextModelIsBuiltOnTheOtherSide) {
    auto& switcher = *Make("Box +EquipmentModelSwitcher").GetInChildren<EquipmentModelSwitcher>();
    const auto* const first = switcher.GetCurrentProcessor();
    switcher.ChangeAvatar(nullptr, EShipType::EDestroyer, 1);
    const auto* const second = switcher.GetCurrentProcessor();
    EXPECT_NE(second, first);
    // The model arrives some frames after ChangeAvatar returns, hence the wait for a child.
    EXPECT_TRUE(world.PumpUntil([&] { return second->GetTransform().ChildCount() > 0; }));
    switcher.ChangeAvatar(nullptr, EShipType::EWorker, 1);
    EXPECT_EQ(switcher.GetCurrentProcessor(), first);
    // The old side is emptied by the next step, not necessarily within ChangeAvatar.
    world.Step();
    EXPECT_EQ(second->GetTransform().ChildCount(), 0u);
    EXPECT_EQ(EquipmentModelSwitcher::GetUnitType(EShipType::EAll), GameLogic::UnitType::Battleship);
}

}  // namespace
}  // namespace Standin
