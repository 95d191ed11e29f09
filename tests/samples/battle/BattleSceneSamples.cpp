/*
 * Opens the battle story window on story 2; Tell returns it, so that the second sample can call
 * ShowStory after a second has passed.
 */
#include "battle/scene/camera/BattleStoryUI.h"
#include "samples/Sample.h"

namespace Samples {

namespace {

BattleStoryUI& Tell(Stage& stage, int story) {
    const auto data = std::make_shared<BattleStoryData>();
    data->id = story;
    return stage.Open<BattleStoryUI>(UIName::BattleStoryUI, data);
}

}  // namespace

WINDOW_SAMPLE(BattleStoryUI, begin) {
    Tell(stage, 2);
}

WINDOW_SAMPLE(BattleStoryUI, answer) {
    BattleStoryUI& window = Tell(stage, 2);
    stage.Skip(1);
    window.ShowStory();
}

}  // namespace Samples
