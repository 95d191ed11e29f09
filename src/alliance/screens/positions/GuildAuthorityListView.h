#pragma once

#include "alliance/model/GuildAuthority.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class AddPositionResponseEvent;
class AuthorityModifyNotifyEvent;
class DeletePositionResponseEvent;
class GuildAuthorityListItem;
class GuildPositionTitleListItem;
class ModifyPositionResponseEvent;
enum class EGuildResultPosition : std::int32_t;

/// The positions of the player's alliance below headings for their levels. The window around it tells when it is shown
/// and hidden. It explains refusals also to the editor that lies over it.
class GuildAuthorityListView : public BaseComponent {
public:
    void OnShow();
    void OnHide();
    void UpdateListData();
    void UpdateView();

private:
    void ShowOutcome(EGuildResultPosition result, const char* successHint);
    void ResponseExceptionProcess(EGuildResultPosition result);
    void OnAdded(const AddPositionResponseEvent& event);
    void OnDeleted(const DeletePositionResponseEvent& event);
    void OnModified(const ModifyPositionResponseEvent& event);
    void OnNotified(const AuthorityModifyNotifyEvent& event);

    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<GuildPositionTitleListItem> _titleItem{this, "_titleItem"};
    Engine::Field<GuildAuthorityListItem> _authorityItem{this, "_authorityItem"};
    RecordRows _listItemInfos{list};
};
