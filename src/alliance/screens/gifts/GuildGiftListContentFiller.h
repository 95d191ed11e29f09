#pragma once

#include <memory>
#include <vector>

#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

class GuildGiftListItem;

/// The player's gifts from his alliance; the one that expires first stands on top.
class GuildGiftListContentFiller : public BaseComponent {
public:
    void OnStart() override;
    void OnEnabled() override;

    void InitList();
    /// The list stays where it is.
    void RefreshContent();

private:
    void ProcessGiftList();

    Engine::Field<ListScrollRect> scrollRect{this, "ListScrollRect"};
    Engine::Field<GuildGiftListItem> ItemTemplate{this, "ItemTemplate"};
    RecordRows _rows{scrollRect};
    std::vector<std::shared_ptr<Wire::GuildGift>> _gifts;
};
