#pragma once

#include <memory>
#include <string>

#include "events/component/BaseComponent.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "ui/images/LatestSprite.h"

class Captain;
class CaptainNotifyEvent;
class ColorSwitcher;
class LanguageSwitcher;
class SceneObjectSwitch;
class SpriteSwitcher;
namespace Engine {
class Text;
}

/// A captain's picture with his level, quality and so on, wherever one is shown; the kit's part is `CaptainTile`.
///
///     icon->Refresh(captain, CaptainIconUI::IconType::Head);
///
/// A captain whom the tables do not know is logged, and shown without picture and name.
class CaptainIconUI : public BaseComponent {
public:
    using IconType = TableManager::CaptainSetting::IconType;

    /// For taps.
    Engine::Callback<void()> OnClickEvent;

    /// Without a captain it stays as it is. A marked picture is dimmed.
    virtual void Refresh(const std::shared_ptr<Captain>& captain, IconType iconType, bool markIcon = false);
    virtual void Refresh(int captainID, int level, int quality, bool isUsing, IconType iconType, bool markIcon = false);
    void SetLevel(int level);
    void ShowIcon(bool show);
    /// Follows the player's captain from now on.
    void RegisterNotify();
    void OnClick();

protected:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    /// Without a captain the placeholder is seen.
    void ShowPicture(const TableManager::CaptainSetting* setting);
    void ShowQuality(int quality);
    void ShowName(const std::string& name);

    Engine::Field<Engine::Text> LevelText{this, "LevelText", Optional};

private:
    static constexpr Engine::Color MarkColor{0.04f, 0.08f, 0.12f, 0.5f};

    void OnCaptainNotify(const CaptainNotifyEvent& event);
    /// Without one the placeholder is seen.
    void ShowSprite(std::shared_ptr<Engine::Sprite> sprite);

    Engine::Field<Engine::Image> CaptainIcon{this, "CaptainIcon", Optional};
    /// Where it is set, pictures come from it alone.
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> CaptainIcons{this, "CaptainIcons"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> Placeholder{this, "Placeholder"};  ///< seen while a picture loads
    Engine::Field<ColorSwitcher> QualitySwitch{this, "QualitySwitch", Optional};
    IntInvokeEvent QualitySwitchEvent{this, "QualitySwitchEvent"};
    Engine::Field<SceneObjectSwitch> QualityObjSwitch{this, "QualityObjSwitch", Optional};
    Engine::Field<LanguageSwitcher> NameText{this, "NameText", Optional};
    StringInvokeEvent nameDisplay{this, "nameDisplay"};
    Engine::Field<SpriteSwitcher> TypeSwitch{this, "TypeSwitch", Optional};  ///< the ship type that he is best at
    BoolInvokeEvent UsingEvent{this, "UsingEvent"};

    int _captainID = 0;
    IconType _iconType = IconType::Head;
    bool _markIcon = false;
    bool _followsNotices = false;
    LatestSprite _picture;
};
