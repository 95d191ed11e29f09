#pragma once

#include "engine/template/Field.h"
#include "ui/binding/InvokeEvents.h"

/// The privileges of one VIP level. Of a level above the player's, those that differ from his own are marked.
class VipLevelWelfare : public Engine::Component {
public:
    using StringEvent = StringInvokeEvent;
    using ColorEvent = Engine::Event<Engine::Color>;

    /// Shows this level plus its offset. Nothing changes for a level that the table lacks.
    void Refresh(int level);

private:
    Engine::Field<int> _offset{this, "_offset"};
    /// For a level below the player's, for his own and for one above it.
    Engine::FieldList<Engine::Color> _titleColorOpts{this, "_titleColorOpts"};
    /// For a level that he has reached, for one that he has not, and for the marks.
    Engine::FieldList<Engine::Color> _contentColorOpts{this, "_contentColorOpts"};
    StringEvent _onVipLevel{this, "_onVipLevel"};
    StringEvent _onContent{this, "_onContent"};
    StringEvent _onStateChanged{this, "_onStateChanged"};  ///< a key
    ColorEvent _onTitleColor{this, "_onTitleColor"};
    ColorEvent _onContentColor{this, "_onContentColor"};
};
