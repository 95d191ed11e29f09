#pragma once

#include <memory>
#include <vector>

#include "social/mail/MailModel.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class CommonToggleView;
class SystemMailItemUI;
struct SystemMailInitData;
namespace Engine {
class Text;
}

/// The mail box: the groups of four tabs, which can be opened one by one, or ticked and then read, kept or deleted
/// together. It opens with a SystemMailInitData.
class SystemMailBoxUI : public Utility::UI::UIRootHandler {
public:
    using Group = MailModel::Group;
    using Groups = MailModel::Groups;

    /// The count of unread mails on a tab.
    struct RedHint : Engine::Record {
        Engine::Field<Engine::SceneObject> Obj{this, "Obj"};
        Engine::Field<Engine::Text> Number{this, "Number"};
        Engine::Field<Engine::SceneObject> Plus{this, "Plus"};  ///< there are more than the number says
    };

    void OnCreated() override;
    void OnShow() override;

    void OnToggleChange(int index);
    void OnScroll(Engine::Vector2 position);
    void OnClickEmpty();
    /// Begins a group thread.
    void OnClickGroup();
    /// Opens a group.
    void OnClickMail(const Group& group);
    void OnSelectMail(const Group& group, bool isTicked);
    /// Ticks all, or none when all are ticked.
    void OnToolbarSelectAll();

    // These ask the mail system about the ticked groups, and take the ticks away.
    void OnClickReadSelectMail();
    void OnClickCollectSelectMail();
    void OnClickCancelSelectMail();
    void OnClickDeleteSelectMail();
    void CancelSelectAll();

private:
    static constexpr int MostUnread = 99;  ///< that a tab shows

    void OnMailChange();
    void RefreshAll();
    void RefreshRedHint();
    void SetSelectCount(std::size_t count);
    void SetSelectCount() { SetSelectCount(_selectMailList.size()); }
    const Groups& GetSelectList() const { return _selectMailList; }
    bool IsTicked(const Group& group) const;
    void TickShownRows(bool isTicked);

    Engine::Field<CommonToggleView> toggleView{this, "toggleView"};
    Engine::FieldList<RedHint> toggleHints{this, "toggleHints"};
    Engine::Field<SystemMailItemUI> listItemTemplate{this, "listItemTemplate"};
    Engine::Field<ListScrollRect> ScrollRect{this, "ScrollRect", &SystemMailBoxUI::OnScroll};
    Engine::Field<Engine::SceneObject> EmptyObj{this, "EmptyObj"};
    BoolInvokeEvent SelectAnyEvent{this, "SelectAnyEvent"};  ///< whether anything is ticked

    RecordRows _rows{ScrollRect};
    std::shared_ptr<SystemMailInitData> _initData;
    Groups _curMailList, _selectMailList;
};
