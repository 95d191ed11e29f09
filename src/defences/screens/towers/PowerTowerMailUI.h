/*
 * Displays one tower described by mail data, filled by a single call to Init.
 */
#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/images/IconIdToSpriteCollection.h"

namespace Engine {
class Image;
}
class AmountText;
class LanguageSwitcher;
class UITextHandler;
namespace MailExtraData {
struct PowerTowerData;
}

/// The power tower that a mail tells of.
class PowerTowerMailUI : public BaseComponent {
public:
    // Reads the data during the call and keeps no reference to it. An unknown tower id is logged
    // and leaves the texts blank and the power at 0.
    void Init(const MailExtraData::PowerTowerData& tower);

private:
    Engine::Field<Engine::Image> Icon{this, "Icon"};
    Engine::Field<UITextHandler> LevelText{this, "LevelText"};
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<AmountText> PowerText{this, "PowerText"};
    Engine::Field<LanguageSwitcher> AbilityText{this, "AbilityText"};
    Engine::Field<UITextHandler> ValueText{this, "ValueText"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> TowerIconCollection{this, "TowerIconCollection"};
};
