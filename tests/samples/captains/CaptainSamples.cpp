#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainExpItemUiInitData.h"
#include "captains/CaptainInitData.h"
#include "captains/CaptainSystem.h"
#include "captains/Enlist.h"
#include "captains/screens/captain/CaptainAbilityUI.h"
#include "captains/screens/captain/CaptainUI.h"
#include "captains/screens/headquarters/HeadquarterUI.h"
#include "captains/screens/medals/MedalLinkUI.h"
#include "captains/screens/medals/MedalStageItemUI.h"
#include "captains/screens/promotion/CaptainQualityUI.h"
#include "captains/screens/promotion/CaptainRankUpUI.h"
#include "captains/screens/skills/CaptainRandomSkillItemUI.h"
#include "captains/screens/skills/CaptainRandomSkillUI.h"
#include "captains/screens/training/AddExpBar.h"
#include "captains/screens/training/CaptainExpItemUseUI.h"
#include "captains/screens/training/CaptainMultiExpItemUI.h"
#include "captains/screens/training/CaptainWithExpItem.h"
#include "engine/ui/Toggle.h"
#include "samples/Sample.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tools/standin/rules/items/Stock.h"
#include "ui/toggles/CommonToggleView.h"

namespace Samples {

namespace {

constexpr int Morrow = 1, Crane = 2, Calloway = 3;

/// Three captains, of whom the first has all ranks and the others wait for a promotion and for medals.
void LogIn(Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        // Enlist hands back the stored entry by reference, so fields its parameters don't cover
        // can still be set on it afterwards. The special skill window is opened on this captain,
        // and thus with ability 2 in place and 10 as candidate.
        Wire::CaptainInfo& morrow = Standin::Enlist(player, Morrow, 4, 5, 17, 160000);
        morrow.skill5Ability = 2;
        morrow.skill5AbilityCandidate = 10;
        Standin::Enlist(player, Crane, 2, 2, 8, 20399).occupied = ECaptainOccupation::Troop;
        Standin::Enlist(player, Calloway, 1, 1, 3, 900);
        // Medals, insignia and cards to learn from.
        Standin::Give(player,
                      {{31101, 163}, {31102, 12}, {31103, 20}, {31104, 10}, {31105, 4}, {28801, 12}, {28802, 3}});
        // The experience item samples use item 10601, so it has to stay in stock here.
        Standin::Give(player, {{10601, 40}, {10602, 7}});
        auto& stages = player.Kept<Wire::MSG_GS2CL_STAGE_LOAD_RESPONSE>().stageInfo;
        // Naming std::pair in the first element fixes the type of the whole list, which lets the
        // others be bare braces. Each entry is a shared pointer and must be created before its id
        // and stars can be written through back().
        for (const auto& [id, stars] : {std::pair(4, 3), {5, 3}, {9, 1}, {10, 2}}) {
            stages.push_back(std::make_shared<Wire::StageInfo>());
            stages.back()->id = id;
            stages.back()->stars = stars;
        }
    });
}

std::shared_ptr<Captain> Own(int id) {
    return GetSubsystem<CaptainSystem>()->GetCaptain(id);
}

// Doesn't log in itself, since its callers need different players. They must do so beforehand,
// because both groups are taken from the captain system at this point.
HeadquarterUI& OpenHeadquarters(Stage& stage) {
    const auto& captains = *GetSubsystem<CaptainSystem>();
    return stage.Open<HeadquarterUI>(
        UIName::HeadquarterUI,
        std::make_shared<HeadquarterInitData>(captains.CaptainGroupInst(), captains.MedalGroupInst()));
}

// The three captains are passed in a fixed order with index 0, so the window starts on Morrow.
// PreQuality is filled in for each state, not just for Upgrade.
void OpenCaptain(Stage& stage, CaptainUI::CaptainInitData::State state) {
    LogIn(stage);
    const auto data =
        std::make_shared<CaptainUI::CaptainInitData>(0, CaptainUI::Captains{Own(Morrow), Own(Crane), Own(Calloway)});
    data->CurState = state;
    data->PreQuality = 3;
    stage.Open(UIName::CaptainUI, data);
    stage.Step(2);
}

// Returns the window so that a sample can run one of its click handlers right after opening.
CaptainRandomSkillUI& OpenSpecialSkill(Stage& stage) {
    LogIn(stage);
    return stage.Open<CaptainRandomSkillUI>(UIName::CaptainRandomSkillUI,
                                            std::make_shared<CaptainRandomSkillUI::UIInitData>(Own(Morrow)));
}

// The id is used twice, for the player's captain and for the settings row. It must therefore be an
// enlisted captain that the table also knows, as the row is dereferenced unchecked.
void OpenRankUp(Stage& stage, int id) {
    LogIn(stage);
    stage.Open(UIName::CaptainRankUpUI,
               std::make_shared<CaptainRankUpUI::UIInitData>(Own(id), *TableManager::CaptainSettings::Get(id)));
}

// Item 31101 is the one LogIn gives 163 of, so the window opens on an item the player already
// holds.
MedalLinkUI& OpenSources(Stage& stage) {
    LogIn(stage);
    return stage.Open<MedalLinkUI>(UIName::MedalLinkUI, std::make_shared<MedalLinkUI::MedalLinkInitData>(
                                                            *TableManager::ItemSettings::Get(31101), 160, 12));
}

}  // namespace

WINDOW_SAMPLE(HeadquarterUI, own) {
    LogIn(stage);
    OpenHeadquarters(stage);
}

// Walks the settings table and enlists each captain in it with Enlist's default values, so
// captains added to the table later turn up here without a change.
WINDOW_SAMPLE(HeadquarterUI, allWon) {
    stage.LogIn([](Standin::Player& player) {
        for (const auto& captain : TableManager::CaptainSettings::GetAll()) Standin::Enlist(player, captain.CaptainID);
    });
    OpenHeadquarters(stage).GetObject().GetInChildren<CommonToggleView>()->InitToggleData(1);
}

WINDOW_SAMPLE(HeadquarterUI, medals) {
    LogIn(stage);
    // The toggle view is looked up among the children of the window, which must be open by then.
    // The value 1 picks the page that is wanted here in place of the one the own sample shows.
    OpenHeadquarters(stage).GetObject().GetInChildren<CommonToggleView>()->InitToggleData(1);
}

WINDOW_SAMPLE(CaptainUI, own) {
    OpenCaptain(stage, CaptainUI::CaptainInitData::State::Normal);
}

WINDOW_SAMPLE(CaptainUI, hired) {
    OpenCaptain(stage, CaptainUI::CaptainInitData::State::Got);
}

WINDOW_SAMPLE(CaptainUI, raised) {
    OpenCaptain(stage, CaptainUI::CaptainInitData::State::Upgrade);
}

WINDOW_SAMPLE(CaptainUI, preview) {
    stage.LogIn();
    // The captain comes from GetFullCaptain and not from the player, so a plain login is enough.
    // The list of captains is null, where OpenCaptain passes three.
    stage.Open(UIName::CaptainUI, std::make_shared<CaptainUI::CaptainInitData>(Captain::GetFullCaptain(5), nullptr));
    stage.Step(1);
}

WINDOW_SAMPLE(CaptainAbilityUI, own) {
    LogIn(stage);
    stage.Open(UIName::CaptainAbilityUI, std::make_shared<CaptainAbilityUI::UIInitData>(Own(Morrow)));
}

WINDOW_SAMPLE(CaptainAbilityUI, locked) {
    LogIn(stage);
    stage.Open(UIName::CaptainAbilityUI, std::make_shared<CaptainAbilityUI::UIInitData>(Own(Crane)));
}

WINDOW_SAMPLE(CaptainQualityUI, ready) {
    LogIn(stage);
    // The 163 matches the number of 31101 items given in LogIn. Change the two together, or the
    // window is told another amount than the player has.
    stage.Open(UIName::CaptainQualityUI, std::make_shared<CaptainQualityUI::UIInitData>(Own(Morrow), 163));
}

WINDOW_SAMPLE(CaptainRankUpUI, ready) {
    // This sample and the next differ only in the captain. Whether the rank can be raised follows
    // from the values LogIn enlists them with: 20399 as the last one for Crane, 900 for Calloway.
    OpenRankUp(stage, Crane);
}

WINDOW_SAMPLE(CaptainRankUpUI, lacking) {
    OpenRankUp(stage, Calloway);
}

WINDOW_SAMPLE(CaptainRandomSkillUI, choice) {
    OpenSpecialSkill(stage);
}

WINDOW_SAMPLE(CaptainRandomSkillUI, draw) {
    // Reached from the same window as the choice sample, by running its cancel handler while
    // candidate 10 is still open.
    OpenSpecialSkill(stage).OnCancelClick();
}

WINDOW_SAMPLE(CaptainRandomSkillUI, list) {
    OpenSpecialSkill(stage).OnListClick();
}

WINDOW_SAMPLE(CaptainExpItemUseUI, captain) {
    LogIn(stage);
    stage.Open(UIName::CaptainExpItemUseUI, std::make_shared<CaptainExpItemUiInitData>(Own(Calloway)));
}

WINDOW_SAMPLE(CaptainExpItemUseUI, player) {
    stage.LogIn();
    // Opened without init data, where the captain sample passes one that names the captain.
    stage.Open(UIName::CaptainExpItemUseUI);
}

WINDOW_SAMPLE(CaptainExpItemUseUI, amount) {
    LogIn(stage);
    // Runs the handler for using an item directly instead of clicking a list entry. LogIn gives 40
    // of item 10601, so there is an amount to choose from.
    stage
        .Open<CaptainExpItemUseUI>(UIName::CaptainExpItemUseUI,
                                   std::make_shared<CaptainExpItemUiInitData>(Own(Calloway)))
        .OnUseItem(*TableManager::ItemSettings::Get(10601), 0);
}

WINDOW_SAMPLE(CaptainExpUI, all) {
    LogIn(stage);
    stage.Open(UIName::CaptainExpUI, Engine::MakeData(10601));
}

WINDOW_SAMPLE(MedalLinkUI, stages) {
    OpenSources(stage);
}

WINDOW_SAMPLE(MedalLinkUI, drops) {
    OpenSources(stage).GetObject().GetInChildren<MedalStageItemUI>()->OnClickDetail();
}

WINDOW_SAMPLE(MedalLinkUI, stamina) {
    // Calls the window's own method, so the view does not depend on finding a button to press.
    OpenSources(stage).ShowItemUseOrBuy();
}

WINDOW_SAMPLE(CaptainWidgets, all) {
    // Indentation in the layout makes a line the child of the one above it, and a plus sign
    // attaches a component. The names gain, bar, candidate and chooser are looked up again below,
    // so a renamed line needs its lookup changed too.
    stage.OpenLines(R"(
Dialog "Captains" width=broad unclosable
  Row gap=wide
    CaptainGainTile name=gain
    Row name=bar grow +AddExpBar
      Bar fill=FillAmount look=gain grow
      Text ExpText style=number
  Row name=candidate skin=card pad=normal gap=loose +CaptainRandomSkillItemUI
    Row SkillUI gap=loose grow +CaptainSkillUI
      Image SkillIcon icon=help size=thumbnail
      Column grow gap=hair align=left
        Label "" SkillName style=name
        Label "" SkillType style=note
        Label "" SkillTip style=note
      Box StateSwitch +SceneObjectSwitch
    Text WeightText style=number
  Column name=chooser skin=well pad=loose +CaptainMultiExpItemUI
    Text ExpInformation style=name align=center
    Row
      Slider CountSlider least=1 most=9 whole grow
      Field CountInput type=IntegerNumber
      Button "Train" primary click=OnConfirm
)");
    // A free-standing record that belongs to no player, so its values have nothing to do with the
    // Crane of LogIn.
    Wire::CaptainInfo crane;
    crane.id = Crane;
    crane.quality = 3;
    crane.rank = 2;
    crane.level = 4;
    crane.exp = 1500;
    stage.Object("gain").Get<CaptainWithExpItem>()->Set(crane, 2000);
    // Level 4 and 1500 repeat the fields of the record above, and 2000 the limit given to the
    // tile. Both widgets thus stand at 1500 of 2000, three quarters.
    stage.Object("bar").Get<AddExpBar>()->Set(4, 1500, 2000, {});
    // Row 101 must exist in the table, because the result of Get is dereferenced at once.
    stage.Object("candidate")
        .Get<CaptainRandomSkillItemUI>()
        ->Init(*TableManager::CaptainSkillRandomSettings::Get(101));
    stage.Object("chooser").Get<CaptainMultiExpItemUI>()->Init(10, 4, 100, 500, 30, {});
    // Time moves on only after all four widgets are filled, so whatever they start while being
    // filled has run equally long.
    stage.Step(3);
}

}  // namespace Samples
