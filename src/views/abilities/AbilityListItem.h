#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "ui/numbers/AmountText.h"
#include "views/abilities/AbilityContentSet.h"

class LanguageSwitcher;
class SceneObjectSwitch;

namespace Engine {
class Image;
}

/// A value now and, behind an arrow, at the next level; the kit's part is `AbilityRow`.
class AbilityListItem : public Engine::Component {
public:
    void SetContent(const AbilityContent& content);
    /// A next value of 0 is left out.
    void SetContent(const std::string& nameKey, float current, float next, AmountText::TextFormat format,
                    bool showValues);
    // Without a current value 0 is shown.
    void SetPowerValue(std::optional<std::int64_t> current, std::optional<std::int64_t> next);
    void SetLevelValue(std::optional<std::int32_t> current, std::optional<std::int32_t> next);

private:
    void ShowWholeNumbers(const std::string& nameKey, std::int64_t current, std::optional<std::int64_t> next);
    void Arrange(const std::string& nameKey, AmountText::TextFormat format, bool showsCurrent, bool showsNext);
    /// Before each amount that is shown.
    void ShowPlusSigns(bool show);

    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<Engine::Image> arrow{this, "arrow"};
    Engine::Field<AmountText> leftAmountText{this, "leftAmountText"};
    Engine::Field<AmountText> rightAmountText{this, "rightAmountText"};
    Engine::Field<Engine::SceneObject> leftPlusSign{this, "leftPlusSign"};
    Engine::Field<Engine::SceneObject> rightPlusSign{this, "rightPlusSign"};
    Engine::Field<LanguageSwitcher> contentText{this, "contentText", Engine::Unset::StaysEmpty};
    Engine::Field<LanguageSwitcher> DescirptionText{this, "DescirptionText"};
    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch"};  ///< by AbilityContent::ContentFormat
    // Keys of texts.
    Engine::Field<std::string> powerStr{this, "powerStr"};
    Engine::Field<std::string> levelStr{this, "levelStr"};
};
