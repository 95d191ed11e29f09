#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ships/parts/PartViewInitData.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/LatestSprite.h"
#include "ui/images/PictureEvents.h"

class AbilitySingleView;
class ColorSwitcher;
class SceneObjectSwitch;
namespace Engine {
class RectTransform;
}

/// The card of a ship part at a quality and a level. It only raises events and sets switches, of which a template binds
/// those that it has room for; content/Kit/ShipParts.parts has the usual forms.
class PartSettingView : public Engine::Component {
public:
    using PartBaseSetting = TableManager::PartBaseSetting;

    /// Takes the part's id and the place that a hint may point at.
    Engine::Callback<void(int id, Engine::RectTransform* target)> onClick;
    int id = 0;

    // The abilities that it shows, summed by attribute in the order in which they come: entry k of each list is one.
    std::vector<int> abilityTypes;
    std::vector<std::string> abilityNames, abilityValueStrings;
    std::vector<float> abilityValues;

    /// Without a row it hides. Quality 0, a part that is not crafted yet, has the abilities and skills of quality 1.
    virtual void InitView(const PartBaseSetting* input, int quality, int level);
    void InitView(const PartViewInitData& data) { InitView(data.setting, data.quality, data.level); }
    void Show();
    void Hide();
    void OnClick();

    void SetName(const std::string& name);
    void SetDesc(const std::string& desc);
    void SetLevel(const std::string& level);
    void SetSkill(const std::string& skill);
    void SetSkill(const PartBaseSetting& part, int quality);
    /// An ItemQualityLevel.
    void SetQuality(int quality);
    void SwitchButton(int state);
    void SetAbility(const PartBaseSetting& part, int quality, int level);
    /// Of these two the last call counts, also when the icon of an earlier one arrives later.
    void LoadImage(const std::string& path);
    void SetImage(std::shared_ptr<Engine::Sprite> sprite);

    // Text keys, by EShipType and EPartType; empty for a type that does not exist.
    static std::string GetShipLanguageKey(int type);
    static std::string GetEquipLanguageKey(int type);

private:
    void SetAbilityData(std::size_t index, const std::string& name, const std::string& value);

    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    Engine::Field<Engine::Image> iconImage{this, "iconImage", Optional};
    SpriteInvokeEvent iconImageDisplay{this, "iconImageDisplay"};
    StringInvokeEvent nameDisplay{this, "nameDisplay"};
    StringInvokeEvent descDisplay{this, "descDisplay"};
    StringInvokeEvent levelDisplay{this, "levelDisplay"};
    StringInvokeEvent skillDisplay{this, "skillDisplay"};
    Engine::FieldList<AbilitySingleView> abilityDisplays{this, "abilityDisplays"};
    Engine::Field<ColorSwitcher> qualityColorSwitch{this, "qualityColorSwitch", Optional};
    Engine::Field<SceneObjectSwitch> qualityObjSwitch{this, "qualityObjSwitch", Optional};
    IntInvokeEvent qualityDisplay{this, "qualityDisplay"};
    Engine::Field<SceneObjectSwitch> buttonSwitch{this, "buttonSwitch", Optional};
    /// What a tap reports in place of the card's own rectangle.
    Engine::Field<Engine::RectTransform> targetRectTransform{this, "targetRectTransform", Optional};
    StringInvokeEvent simpleEquipTypeDisplay{this, "simpleEquipTypeDisplay"};
    StringInvokeEvent simpleEquipLevelDisplay{this, "simpleEquipLevelDisplay"};  ///< silent at level 0

    LatestSprite _icon;
};
