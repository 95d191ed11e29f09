#include "ui/dialogs/SelectCountUI.h"

#include <algorithm>
#include <charconv>

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SelectCountUI);

void SelectCountUI::Init(int count, int maxCount, Engine::Callback<void(int)> onConfirm) {
    HOTFIX(Init, count, maxCount, onConfirm);
    _onConfirm = std::move(onConfirm);
    CountSlider->SetMinValue(1);
    CountSlider->SetMaxValue(float(maxCount));
    SetCount(count);
}

void SelectCountUI::SetCount(int count) {
    HOTFIX(SetCount, count);
    count = std::max(std::min(count, Truncate(CountSlider->MaxValue())), Truncate(CountSlider->MinValue()));
    CountSlider->SetValue(float(count));
    CountInput->SetText(std::to_string(count));
}

void SelectCountUI::OnPlusClick() {
    HOTFIX(OnPlusClick);
    SetCount(Count() + 1);
}

void SelectCountUI::OnMinusClick() {
    HOTFIX(OnMinusClick);
    SetCount(Count() - 1);
}

void SelectCountUI::OnSliderValueChanged() {
    HOTFIX(OnSliderValueChanged);
    SetCount(Count());
}

void SelectCountUI::OnInputFieldValueChanged() {
    HOTFIX(OnInputFieldValueChanged);
    const std::string& text = CountInput->GetText();
    int count = 0;
    const auto read = std::from_chars(text.data(), text.data() + text.size(), count);
    SetCount(read.ec == std::errc::result_out_of_range ? Truncate(CountSlider->MaxValue()) : count);
}

void SelectCountUI::OnConfirm() {
    HOTFIX(OnConfirm);
    GetObject().SetActive(false);
    _onConfirm(Count());
}
