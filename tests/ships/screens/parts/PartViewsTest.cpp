/*
 * Tests the smaller views that show parts: the card, the factory row, the slot selector with its
 * fold-out list, the marks for unread parts, the skill list and the detail pop-up. Each view is
 * built alone from a line or a short layout in text form, then given data by hand or through the
 * client's parts and ship system. Where timing or touch matters, the test steps the world itself
 * and reads the result after that step. Several views follow changes while they are open, so parts
 * are also given or equipped in the middle of a test.
 */
#include "captains/PartClient.h"
#include "engine/device/Device.h"
#include "engine/ui/PointerSource.h"
#include "events/catalogue/PartEvents.h"
#include "ships/ShipSetInfo.h"
#include "ships/ShipSystem.h"
#include "ships/screens/parts/PartEquipSlot.h"
#include "ships/screens/parts/PartInfoDetail.h"
#include "ships/screens/parts/PartInfoView.h"
#include "ships/screens/parts/PartListView.h"
#include "ships/screens/parts/PartSetSelector.h"
#include "ships/screens/parts/PartSettingView.h"
#include "ships/screens/parts/PartSkillGroup.h"
#include "ships/screens/parts/PartStateController.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/scroll/CollapseSection.h"

namespace Standin {
namespace {

using TableManager::PartBaseSettings;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

class PartViewsTest : public PartClient {
protected:
    // The search includes inactive objects because a view may hide itself until it has something
    // to show.
    template <class T>
    T& MakeView(const std::string& lines) {
        return *Make(lines).GetInChildren<T>(Engine::Inactive::Include);
    }
    static bool IsActive(const Engine::Component& view, std::string_view name) {
        return Find<Engine::Transform>(view, name).GetObject().IsActive();
    }
    // Delivers one finger at the target's position and steps once, so a press and its release are
    // handled in separate frames. A tap therefore takes two calls.
    void Touch(const Engine::SceneObject& target, Engine::PointerState::Phase phase) {
        const Engine::Vector3 place = target.GetTransform().Position();
        const Engine::PointerState finger{.position = {place.x, place.y}, .phase = phase};
        world.Service<Engine::PointerSource>().Deliver({&finger, 1});
        world.Step(0.05);
    }
};

TEST_F(PartViewsTest, ACardSumsTheAbilitiesOfEachAttribute) {
    auto& card = MakeView<PartSettingView>("PartCard");
    const auto& part = *PartBaseSettings::Get(TorpedoTubes);
    card.InitView(&part, 3, 2);
    // A copy is needed, since the next InitView refills the same lists.
    const auto known = std::pair(card.abilityNames, card.abilityValues);
    // The part's third ability now is of the same kind as its first one.
    auto& third = const_cast<TableManager::AbilitySetting&>(*TableManager::AbilitySettings::Get(310013));
    const auto restored = third.Type;
    third.Type = card.abilityTypes.front();
    third.ValueQuality1 = 5;
    card.InitView(&part, 3, 2);
    third.Type = restored;
    EXPECT_THAT(card.abilityNames, ElementsAre(known.first[0], known.first[1]));
    // Abilities of one type share a line: the third one's 5 is added to the first value and the
    // second value stays as it was.
    EXPECT_THAT(card.abilityValues, ElementsAre(known.second[0] + 5, known.second[1]));
    EXPECT_EQ(Text(card.GetObject(), "level"), " +2");

    card.InitView(&part, 0, 0);
    // A part that is not crafted yet, at quality 0, previews the values it will have at quality 1.
    const auto uncrafted = card.abilityValues;
    card.InitView(&part, 1, 0);
    EXPECT_EQ(card.abilityValues, uncrafted);
    card.InitView(nullptr, 0, 0);
    EXPECT_FALSE(card.GetObject().IsActive());
}

TEST_F(PartViewsTest, TypesThatDoNotExistHaveNoText) {
    EXPECT_EQ(PartSettingView::GetShipLanguageKey(int(EShipType::EWorker)), "");
    EXPECT_EQ(PartSettingView::GetShipLanguageKey(-1), "");
    EXPECT_EQ(PartSettingView::GetEquipLanguageKey(6), "");
}

TEST_F(PartViewsTest, ARowTellsTheNextStepAndWhetherItsMaterialsAreThere) {
    Own(Alloy, 10);
    // The row's two outputs are bound to plain texts in the layout, so the table below can compare
    // the keys it sends without a full window.
    auto& row = MakeView<PartInfoView>(
        "Box +PartInfoView PartInfoView.buttonNameDisplay=@caption.SetText "
        "PartInfoView.isReadyHintInvoke=@hint.SetText\n    Box view\n    Box button\n"
        "    Text caption\n    Text hint");
    // canDo tells whether a next step exists, not whether it can be paid for: a row that lacks
    // materials keeps its button. At quality 5 or level 5, or when enhancing an uncrafted part,
    // there is no step, so the button goes and the hint does not complain of materials.
    struct Case {
        EFactoryType type;
        int quality, level;
        const char *caption, *hint;
        bool canDo;
    };
    using enum EFactoryType;
    for (const auto& [type, quality, level, caption, hint, canDo] :
         {Case{CraftOrUpgrade, 0, 0, "{UI_Factory_Manufacture_2}", PartInfoView::ENOUGH_KEY, true},
          Case{CraftOrUpgrade, 1, 0, "{UI_Factory_Manufacture2_36}", PartInfoView::NOT_ENOUGH_KEY, true},
          Case{CraftOrUpgrade, 5, 0, "{UI_Factory_Manufacture2_36}", PartInfoView::ENOUGH_KEY, false},
          Case{EnHance, 1, 0, "{UI_Factory_PowerUp_3}", PartInfoView::NOT_ENOUGH_KEY, true},
          Case{EnHance, 1, 5, "{UI_Factory_PowerUp_3}", PartInfoView::ENOUGH_KEY, false},
          Case{EnHance, 0, 0, "{UI_Factory_PowerUp_3}", PartInfoView::ENOUGH_KEY, false}}) {
        row.InitView(type, TorpedoTubes, quality, level);
        EXPECT_EQ(Text(row.GetObject(), "caption"), caption);
        EXPECT_EQ(Text(row.GetObject(), "hint"), hint) << caption << quality;
        EXPECT_EQ(IsActive(row, "button"), canDo) << caption << quality;
    }
}

TEST_F(PartViewsTest, ASlotOffersTheOtherPartsThatFitAndReadsThemWhenItCloses) {
    GivePart(TripleTurrets, 1);
    GivePart(DeckGuns, 1);
    auto& selector = MakeView<PartSetSelector>("PartSelector eWeapon at=center");
    const auto& list = *selector.GetObject().GetInChildren<CollapseSection>();
    // An entry without a part counts as 0, which is how the option to empty the slot shows up in
    // the expectations.
    const auto options = [&] {
        std::vector<int> ids;
        for (const auto* const slot : list.Content()->GetAllInChildren<PartEquipSlot>())
            ids.push_back(slot->HasData() ? slot->PartInfo()->Id : 0);
        return ids;
    };
    // Packs each event into one number, the behaviour type in the thousands and the part's id
    // below, so that kind, part and order can be checked together.
    const auto& chosen = Record<ShipyardEquipEvent>(
        [](const ShipyardEquipEvent& event) { return int(event.BehaviourType) * 1000 + event.PartInfo->Id; });
    const auto choose = [&](PartEquipSlot& slot) {
        slot.OnClick(slot);
        Pass(0.1);
    };
    auto& main = Find<PartEquipSlot>(selector, "_selectedSlot");

    selector.SetShipInfo(std::make_shared<ShipSetInfo>(401, 1));
    choose(main);
    EXPECT_THAT(options(), ElementsAre(TripleTurrets));
    // The new part fits ship 401 and must enter the open list at once, ahead of TripleTurrets,
    // without the list being closed first.
    GivePart(MainBattery, 1);
    EXPECT_THAT(options(), ElementsAre(MainBattery, TripleTurrets)) << "the list is open meanwhile";
    EXPECT_EQ(Text(selector.GetObject(), "unusedCount"), "2");
    choose(*list.Content()->GetInChildren<PartEquipSlot>());
    EXPECT_FALSE(list.IsExpended());
    // Closing the list marks what it offered as read. DeckGuns do not fit this ship and were never
    // listed, so they stay unread.
    EXPECT_TRUE(Parts().GetPart(TripleTurrets)->Read);
    EXPECT_FALSE(Parts().GetPart(DeckGuns)->Read);

    Get<ShipSystem>().RequestEquipmentEquip(EShipType::EBattleShip, 0, MainBattery);
    Settle();
    EXPECT_EQ(main.PartInfo()->Id, MainBattery);
    EXPECT_FALSE(IsActive(selector, "unused"));
    choose(main);
    // The worn part drops out of its own list, and an empty entry takes the front place for taking
    // it off.
    EXPECT_THAT(options(), ElementsAre(0, TripleTurrets));
    choose(main);
    choose(*list.Content()->GetInChildren<PartEquipSlot>());
    // The last number names MainBattery although the tapped entry was empty: taking off reports
    // the part that is worn.
    EXPECT_THAT(chosen, ElementsAre(1000 + MainBattery, MainBattery, 2000 + MainBattery));

    // None of the owned parts fits ship 301, so a tap on the slot gives a hint.
    selector.SetShipInfo(std::make_shared<ShipSetInfo>(301, 1));
    choose(main);
    EXPECT_THAT(LastHint(), HasSubstr("no part for this place"));
}

TEST_F(PartViewsTest, MarksOfUnreadPartsPulseUntilTheyAreRead) {
    GivePart(MainBattery, 1);
    GivePart(DeckGuns, 1);
    auto& marks = MakeView<PartStateController>(
        "Box +PartStateController PartStateController._delta=4\n"
        "    Image name=weapon +PartStateHandler PartStateHandler.partType=eWeapon\n"
        "    Image name=armour +PartStateHandler PartStateHandler.partType=eArmor");
    const auto alphas = [&](double seconds) {
        world.Step(seconds);
        const auto alphaOf = [&](const char* mark) { return Find<Engine::Image>(marks, mark).GetColor().a; };
        return std::pair(alphaOf("weapon"), alphaOf("armour"));
    };
    marks.SetShipInfo(std::make_shared<ShipSetInfo>(401, 1));
    // Alpha falls by _delta per second: 1 - 4 * 0.125 = 0.5. The next 0.2 seconds would take it
    // below zero, so it starts again from 1. No armour is owned, so that mark stands still.
    EXPECT_THAT(alphas(0.125), Pair(0.5f, 1));
    EXPECT_THAT(alphas(0.2), Pair(1, 1));
    EXPECT_THAT(alphas(0.125), Pair(0.5f, 1));
    // Reading the weapons ends the pulse and leaves the mark fully opaque, not at whatever alpha
    // it had reached.
    Parts().SetPartsRead(EShipType::EBattleShip, EPartType::eWeapon);
    Settle();
    EXPECT_THAT(alphas(0.1), Pair(1, 1));
}

TEST_F(PartViewsTest, OnlyPartsWithSkillsAreListedEachInItsColour) {
    GivePart(12, 1);
    GivePart(TorpedoTubes, 5);
    GivePart(DeckGuns, 3);
    auto& group = MakeView<PartSkillGroup>("PartSkills");
    group.RefreshView("{UI_Factory_Craft}", Parts().Parts());
    std::vector<std::string> names;
    for (const auto* const entry : group.GetObject().GetAllInChildren<PartSkillView>())
        names.push_back(Text(entry->GetObject(), "_skillName"));
    // Three parts go in and two entries come out. The colour is checked as a tag within the name's
    // text.
    EXPECT_THAT(names, ElementsAre(HasSubstr("<color=#E6DE86"), HasSubstr("<color=#7EB2FF")));
}

// The tap is held when the pop-up closes, and is lifted on the same button afterwards.
TEST_F(PartViewsTest, ATapElsewhereClosesThePopUpAndActsOnce) {
    GivePart(TorpedoTubes, 5);
    const auto& screen = Make("Column at=center\n    PartDetail name=detail\n    Button name=other \"x\"");
    auto& detail = *screen.GetInChildren<PartInfoDetail>(Engine::Inactive::Include);
    auto& other = Find<Engine::Button>(screen, "other");
    int presses = 0;
    // The handler runs on release, after the press has already closed the pop-up. On the second
    // press it shows the pop-up again, which must survive the rest of that same tap.
    other.onClick.Add(&detail, [&] {
        // The second press is for another part, which takes the first one's place.
        if (++presses == 2) detail.Show(Parts().GetPart(TorpedoTubes));
    });
    const auto tap = [&](const Engine::SceneObject& target) {
        Touch(target, Engine::PointerState::Phase::Pressed);
        Touch(target, Engine::PointerState::Phase::Released);
    };
    detail.Show(Parts().GetPart(TorpedoTubes));
    // Gives the pop-up a frame after Show, so that the tap which follows is a new one.
    world.Step(0.05);
    // A tap on the pop-up itself must not count as a tap elsewhere.
    tap(detail.GetObject());
    EXPECT_TRUE(detail.GetObject().IsActive());
    tap(other.GetObject());
    EXPECT_FALSE(detail.GetObject().IsActive());
    // The tap that closes the pop-up still reaches the button beneath it, and exactly once.
    EXPECT_EQ(presses, 1);
    detail.Show(Parts().GetPart(TorpedoTubes));
    world.Step(0.05);
    tap(other.GetObject());
    EXPECT_TRUE(detail.GetObject().IsActive());
    EXPECT_EQ(presses, 2);

    Get<ShipSystem>().RequestEquipmentEquip(EShipType::ESubmarine, 0, TorpedoTubes);
    Settle();
    // Without this check, the expectation below that the part is not in use could pass even if
    // equipping had failed.
    ASSERT_TRUE(Get<ShipSystem>().IsPartInUse(TorpedoTubes));
    tap(Find<Engine::Button>(detail, "_unequipButton").GetObject());
    Settle();
    EXPECT_FALSE(Get<ShipSystem>().IsPartInUse(TorpedoTubes));
    EXPECT_FALSE(detail.GetObject().IsActive());
}

}  // namespace
}  // namespace Standin
