// What the template is told.

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "views/items/ItemContinueUseOrBuyView.h"

// Text and number travel apart: this setter and SetSliderValueFloat each raise their own event,
// and neither calls the other.
void ItemContinueUseOrBuyView::SetSliderValue(const std::string& text) {
    // As in the other setters here, HOTFIX comes before the raise and is given the method's own
    // name and arguments, so a rename or a changed parameter list has to be repeated in it.
    HOTFIX(SetSliderValue, text);
    displaySliderValueString.Raise(text);
}

void ItemContinueUseOrBuyView::SetSliderValueFloat(float value) {
    HOTFIX(SetSliderValueFloat, value);
    displaySliderValueFloat.Raise(value);
}

void ItemContinueUseOrBuyView::SetMaxSliderValue(float value) {
    HOTFIX(SetMaxSliderValue, value);
    displayMaxSliderValueFloat.Raise(value);
}

void ItemContinueUseOrBuyView::SwitchSliderEnable(int state) {
    HOTFIX(SwitchSliderEnable, state);
    sliderSwitch.Raise(state);
}

void ItemContinueUseOrBuyView::SetTitleValue(const std::string& text) {
    HOTFIX(SetTitleValue, text);
    displayTitle.Raise(text);
}

void ItemContinueUseOrBuyView::SetTitleSprite(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(SetTitleSprite, sprite);
    displayTitleSprite.Raise(sprite);
}

void ItemContinueUseOrBuyView::SetSubTitleSprite(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(SetSubTitleSprite, sprite);
    displaySubTitleSprite.Raise(sprite);
}

void ItemContinueUseOrBuyView::SwitchSubTitleSpriteColor(int currency) {
    HOTFIX(SwitchSubTitleSpriteColor, currency);
    subTitleSpriteColorSwitch.Raise(currency);
}

void ItemContinueUseOrBuyView::SetSubTitlePrefixValue(const std::string& text) {
    HOTFIX(SetSubTitlePrefixValue, text);
    displaySubTitlePrefixValue.Raise(text);
}

void ItemContinueUseOrBuyView::SetSubTitleValue(const std::string& text) {
    HOTFIX(SetSubTitleValue, text);
    displaySubTitleValue.Raise(text);
}

// SetSubTitle raises this together with the prefix and the value, whereas a refresh of the
// purchase sends only the value and leaves the other two as they were.
void ItemContinueUseOrBuyView::SetSubTitlePostValue(const std::string& text) {
    HOTFIX(SetSubTitlePostValue, text);
    displaySubTitlePostValue.Raise(text);
}

void ItemContinueUseOrBuyView::SetBottonPrefixValue(const std::string& text) {
    HOTFIX(SetBottonPrefixValue, text);
    displayBottonPrefixValue.Raise(text);
}

void ItemContinueUseOrBuyView::SetBottonValue(const std::string& text) {
    HOTFIX(SetBottonValue, text);
    displayBottonValue.Raise(text);
}

void ItemContinueUseOrBuyView::SetBottonPostValue(const std::string& text) {
    HOTFIX(SetBottonPostValue, text);
    displayBottonPostValue.Raise(text);
}

// Shows or hides the whole line under the slider through switchBottonTitle. The similar
// switchBottonState is a separate event and carries the warning state.
void ItemContinueUseOrBuyView::SwitchBottonView(int state) {
    HOTFIX(SwitchBottonView, state);
    switchBottonTitle.Raise(state);
}

void ItemContinueUseOrBuyView::SwitchDenominator(int state) {
    HOTFIX(SwitchDenominator, state);
    // The field is declared Optional, so a template may leave it out; the test keeps the call from
    // going through an empty field. The two sprite switches below follow the same rule, while the
    // events are members and need no test.
    if (denominatorSwitch) denominatorSwitch->Switch(state);
}

void ItemContinueUseOrBuyView::SwitchTitleSprite(int state) {
    HOTFIX(SwitchTitleSprite, state);
    if (titleSpriteSwitch) titleSpriteSwitch->Switch(state);
}

void ItemContinueUseOrBuyView::SwitchSubTitleSprite(int state) {
    HOTFIX(SwitchSubTitleSprite, state);
    if (subTitleSpriteSwitch) subTitleSpriteSwitch->Switch(state);
}
