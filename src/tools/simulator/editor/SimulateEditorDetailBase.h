#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "core/types/Format.h"
#include "engine/template/Field.h"
#include "engine/ui/Text.h"

namespace SimulateEditor {

/// A line of a detail panel: what the value is, the value, and how the two are written.
struct DetailLine {
    std::string_view label;
    Core::Argument value = {};
    std::string_view format = "{0}{1}\n";
};
/// All lines in their order. One without a value is a heading:
///
///     LeftText->SetText(DetailText({{"塔屬性"}, {"攻擊力: ", tower.Attack}, {"冷卻時間: ", tower.Cooldown}}));
std::string DetailText(std::initializer_list<DetailLine> lines);

/// Two columns of text about what is selected.
class SimulateEditorDetailBase : public Engine::Component {
public:
    Engine::Field<Engine::Text> LeftText{this, "LeftText"}, RightText{this, "RightText"};

    void ClearDetail();
};

}  // namespace SimulateEditor
