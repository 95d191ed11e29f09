#pragma once

#include <memory>
#include <string>

#include "core/log/Debug.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Utility::Log {

using CommonUtility::VisiblePack;

/// A pack of its own, never missing. Data sets it as {"Info": false, "Warning": true}.
class VisiblePackField final : public Engine::FieldBase {
public:
    VisiblePackField(Engine::FieldOwner* owner, std::string_view name) : FieldBase(owner, name) {}

    const std::shared_ptr<VisiblePack>& Get() const { return _pack; }
    VisiblePack* operator->() const { return _pack.get(); }
    void Share(std::shared_ptr<VisiblePack> pack) { _pack = std::move(pack); }

    const std::type_info& Type() const override { return typeid(VisiblePack); }
    Engine::Value Read() const override;
    void Write(const Engine::Value& value) override;
    void CopyFrom(const FieldBase& original, const Engine::Redirect&) override { Write(original.Read()); }

private:
    std::shared_ptr<VisiblePack> _pack = VisiblePack::All();
};

/// The settings of the log in scene data. They take effect when the component is enabled and whenever somebody calls
/// the operation that hands them over. The log shares the packs: a change of their flags acts at once.
class DebugController : public Engine::Component {
public:
    struct LogSetting : Engine::Record {
        Engine::Field<std::string> tagName{this, "tagName"};
        Engine::Field<bool> tagColor{this, "tagColor"};  ///< whether the tag's lines bear the colour
        VisiblePackField visible{this, "visible"};
        Engine::Field<Engine::Color> color{this, "color"};
    };

    Engine::FieldList<LogSetting>& TagList() { return _list; }

    void OnEnabled() override;

    void ShowLogChange();
    /// Throws std::invalid_argument when two settings have one tag.
    void SetVisibility();
    /// Throws std::invalid_argument when two coloured settings have one tag.
    void SetTagColor();
    void SetShowTime();
    void SetShowTagString();
    /// Takes over a new filter for all tags, and says so in the log.
    void SetShowLogs(std::shared_ptr<VisiblePack> pack);

private:
    Engine::FieldList<LogSetting> _list{this, "_list"};
    VisiblePackField _isShowLog{this, "_isShowLog"};
    Engine::Field<bool> _isShowTime{this, "_isShowTime"};
    Engine::Field<bool> _isShowTagString{this, "_isShowTagString", true};
};

}  // namespace Utility::Log
