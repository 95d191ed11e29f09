#pragma once

#include <memory>
#include <string>
#include <vector>

#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class InvitePlayerResponseEvent;
class NoGuildPlayerInfo;
class NoGuildPlayerListItem;

/// The players whom the alliance may invite. Whoever was invited leaves the list.
class NoGuildPlayerListContentFiller : public BaseComponent {
public:
    using Players = std::vector<std::shared_ptr<NoGuildPlayerInfo>>;

    /// The list is shared: an invited player leaves it for its owner too.
    void SetData(std::shared_ptr<Players> players);
    /// Nothing is known yet, not even that there is nobody.
    void Clear();
    void GoToFirst();

    void OnStart() override;

private:
    void ShowPlayers();
    void OnRecvInvitePlayerEvent(const InvitePlayerResponseEvent& event);
    void OnInviteSuccess(const std::string& playerName);

    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<NoGuildPlayerListItem> itemTemplate{this, "itemTemplate"};
    Engine::Field<Engine::SceneObject> NoPlayerAlert{this, "NoPlayerAlert"};

    RecordRows _rows{list};
    std::shared_ptr<Players> _listData;
};
