#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "events/properties/PropertyManager.h"
#include "services/audio/IAudioPlayer.h"
#include "ui/text/UITextHandler.h"

namespace PropertyObserve {

/// Scene data that binds a published value to a widget: what value, what to do with it, and the widget in question.
class PropertyBindInfo : public Engine::Record {
public:
    Engine::Field<std::string> propertyKey{this, "propertyKey"};    ///< the name of the value, see PropertyKey
    Engine::Field<std::string> propertyType{this, "propertyType"};  ///< of a PropertyType
    Engine::Field<std::string> handleType{this, "handleType"};      ///< of a handle type of this property type

    // Each kind of handling uses one of these; none must be set.
    Engine::Field<Engine::SceneObject> sceneObject{this, "sceneObject", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Image> image{this, "image", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Slider> slider{this, "slider", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> text{this, "text", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Toggle> toggle{this, "toggle", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> transform{this, "transform", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::RectTransform> rectTransform{this, "rectTransform", Engine::Unset::StaysEmpty};
    Engine::Field<UITextHandler> postFix{this, "postFix", Engine::Unset::StaysEmpty};  ///< the plus sign of a badge
    Engine::Field<Engine::Selectable> selectable{this, "selectable", Engine::Unset::StaysEmpty};
    Engine::Field<Utility::Audio::IAudioPlayer> audioPlayerSoundEngine{this, "audioPlayerSoundEngine",
                                                                       Engine::Unset::StaysEmpty};
    /// Where texts go; preferred over `text`.
    Engine::Field<UITextHandler> textHandler{this, "textHandler", Engine::Unset::StaysEmpty};

    Engine::Field<std::string> toStringForamt{this, "toStringForamt"};  ///< the pattern of an Int that is shown as text
    Engine::Field<bool> isUniversal{this, "isUniversal"};               ///< shows a DateTime in universal time

    /// Takes hold of the widget for texts, if there is one.
    void InitRuntimeInfo();
    void OnDestroyed() { _textWrapper = nullptr; }
    /// Null without a widget for texts.
    Utility::UI::TextElementWrapper* Text() const { return _textWrapper.Get(); }

    /// Shows the sprite at this path once it is loaded, unless another one is asked for meanwhile.
    void LoadSprite(const std::string& path);

private:
    Utility::MemoryManagement::Counted<Utility::UI::TextElementWrapper> _textWrapper;
    std::shared_ptr<const char> _spriteRequest;  ///< the last one; ends those before it
};

}  // namespace PropertyObserve
