#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

class ApplicationsListItem;
class PlayerApplicationEvent;
class PlayerCancelApplicationEvent;
class VerifyPlayerEvent;

/// The players who want to join the alliance. It follows who applies, withdraws and is admitted.
class ApplicationListContentFiller : public BaseComponent {
public:
    using Applicant = std::shared_ptr<const Wire::VerifyPlayerData>;

    /// The list stays where it is.
    void SetData(std::vector<Applicant> applicants);
    /// What comes next begins at the top.
    void Clear();

    void OnStart() override;

private:
    void AddApplicants();
    void DeleteListPlayerData(std::uint64_t playerId);
    void OnRecvPlayerApplicationEvent(const PlayerApplicationEvent& event);
    void OnRecvPlayerCancelEvent(const PlayerCancelApplicationEvent& event);
    void OnRecvVerifyPlayerEvent(const VerifyPlayerEvent& event);

    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<ApplicationsListItem> itemTemplate{this, "itemTemplate"};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};

    RecordRows _rows{list};
    std::vector<Applicant> _listData;
};
