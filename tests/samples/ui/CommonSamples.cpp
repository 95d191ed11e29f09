/*
 * Opens windows shared across the game, such as message boxes, hints, masks and pickers, with
 * fixed content. Message boxes go through ShowBox, which waits for the window and then gives it
 * the request, and the three hints go through the hint manager. The others open straight from the
 * stage, with init data where the sample has some to give.
 */
#include "samples/Sample.h"
#include "tables/items/RewardSettings.h"
#include "ui/dialogs/SortFilterUI.h"
#include "ui/hints/BaseHintUI.h"
#include "ui/hints/HintManager.h"
#include "ui/loading/LoadingMask.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/text/MarqueeUI.h"
#include "views/language/LanguageSelectionListView.h"
#include "views/rewards/AnimatedRewardInfo.h"
#include "world/screens/rallies/TimeSelectUI.h"

namespace Samples {

using Utility::MessageBoxRequest;

namespace {

void ShowBox(Stage& stage, UIName window, const MessageBoxRequest& request) {
    // Asking for the instance comes before the branch, so that the manager exists for the system
    // box too, which is awaited without a load of its own.
    Utility::MessageBoxManager& boxes = *Utility::MessageBoxManager::Instance();
    if (window == UIName::MessageBox) boxes.LoadMessageBox();  // the other one comes by itself
    stage.Await(window).Get<Utility::MessageBox>()->Show(request);
}

}  // namespace

WINDOW_SAMPLE(SystemMessageBox, notice) {
    // The callback captures nothing and does nothing, so it needs no owner to keep it alive.
    ShowBox(
        stage, UIName::SystemMessageBox,
        MessageBoxRequest::CreateSingleButton("{Message_100011}", "{MainUI_internetcheck}", "{MainUI_Retry}",
                                              MessageBoxRequest::Callback::Unowned([](const MessageBoxRequest&) {})));
}

WINDOW_SAMPLE(MessageBox, question) {
    ShowBox(stage, UIName::MessageBox, MessageBoxRequest::CreateLeaveGameAlert());
}

WINDOW_SAMPLE(MessageBox, check) {
    ShowBox(stage, UIName::MessageBox, MessageBoxRequest::CreateCheck("{Message_100038}", true, {}));
}

WINDOW_SAMPLE(MessageBox, purchase) {
    // A local copy of the ready-made request, so its texts and price can be changed before it is
    // shown.
    auto request = MessageBoxRequest::CreateGoldNotEnough();
    request.TipTopText = "{Message_100077}";
    request.TipBottomText = "{Message_100078}";
    request.Price = 1240;
    ShowBox(stage, UIName::MessageBox, request);
}

WINDOW_SAMPLE(HintUI, three) {
    // Called only so that the manager exists; the result is dropped. The window is awaited before
    // the first push, and no frame passes between the pushes, so the three hints come together.
    HintManager::Instance();
    stage.Await(UIName::HintUI);
    HintManager::PushHintMessage("{UI_Account_Success}");
    HintManager::PushHintMessage(HintType::Mission, "{MainUI_Newdata}");
    // Two text keys in one message, each in its own braces with a space between them.
    HintManager::PushHintMessage(HintType::War, "{MainUI_internetcheck} {MainUI_internetcheck2}");
}

WINDOW_SAMPLE(BaseHintUI, bubble) {
    stage.Open(UIName::BaseHintUI, std::make_shared<BaseHintUI::BaseHintInitData>(nullptr, "{MainUI_internetcheck}"));
}

WINDOW_SAMPLE(LoadingMask, waiting) {
    stage.Open<Utility::LoadingMask>(UIName::LoadingMask).ShowAll();
}

WINDOW_SAMPLE(MarqueeUI, passing) {
    stage.Open(UIName::MarqueeUI, Engine::MakeData(MarqueeInitData{.content = "{MainUI_Newdata}"}));
    // Skips ahead so that the text is caught on its way across, not at its start.
    stage.Skip(5);
}

WINDOW_SAMPLE(AnimatedRewardUI, closed) {
    // Any reward will do, so the first row of the table saves naming an id. The table must not be
    // empty, since begin() is read without a check.
    const int reward = TableManager::RewardSettings::GetAll().begin()->RewardID;
    stage.Open(UIName::AnimatedRewardUI, std::make_shared<AnimatedRewardInfo>(reward));
}

WINDOW_SAMPLE(SortFilterUI, ships) {
    using Names = std::vector<std::string>;
    // One choice is preset for the first list of names and two for the second.
    stage.Open(UIName::SortFilterUI,
               std::make_shared<SortFilterUI::SortFilterInitData>(
                   Names{"Power", "Level", "Quality"}, 1, nullptr,
                   Names{"All", "Firepower", "Armour", "Speed", "Range", "Load"}, std::vector{1, 3}, nullptr));
}

WINDOW_SAMPLE(TimeSelectUI, rally) {
    stage.Open(UIName::TimeSelectUI, std::make_shared<TimeSelectUI::TimeInitData>(WorldMapPosition{7, 412, 96}, 1, 1));
}

WINDOW_SAMPLE(SettingUI, usual) {
    stage.Open(UIName::SettingUI);
}

WINDOW_SAMPLE(LanguageSelectionUI, game) {
    stage.Open(UIName::LanguageSelectionUI, std::make_shared<LanguageInitData>());
}

WINDOW_SAMPLE(RatingUI, question) {
    stage.Open(UIName::RatingUI);
}

}  // namespace Samples
