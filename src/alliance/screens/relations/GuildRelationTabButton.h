#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/Forward.h"

class RelationListContentFiller;
enum class EGuildRelation : std::int32_t;

namespace Engine {
class Text;
}

/// A tab of the relations with its count and its own copy of the list. Without a kind of relation it lists the open
/// applications of both sides.
class GuildRelationTabButton : public Engine::Component {
public:
    // These answer how many there are.
    int Init(EGuildRelation type);
    int Init();
    /// Reads the list anew.
    void Reload();

    void ShowListView();
    bool IsOn() const { return Toggle->IsOn(); }
    /// Takes the place of what was listed of the same alliance.
    void Add(const std::shared_ptr<Wire::GuildRelation>& relation);
    void Remove(int guildId);
    void UpdateView();
    void SetAmountText(EGuildRelation type);

    void OnToggle(bool isOn);

private:
    std::vector<std::shared_ptr<Wire::GuildRelation>> StoredList() const;

    Engine::Field<RelationListContentFiller> ContentFiller{this, "ContentFiller"};
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle", &GuildRelationTabButton::OnToggle};
    Engine::Field<Engine::Text> Amount{this, "Amount"};

    EGuildRelation _type{};
    bool _isApplication = false;
    std::vector<std::shared_ptr<Wire::GuildRelation>> _list;
};
