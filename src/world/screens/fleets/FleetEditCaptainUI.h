#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class AddCaptainNotifyEvent;
class Captain;
class CaptainNotifyEvent;
class FleetCaptainAbilityUI;
class FleetCaptainIcon;
class FleetCaptainInformationUI;

/// The page on which the player chooses the captains of a fleet. It changes the caller's own list of ids, in which
/// captains close up when one leaves; nothing is sent from here.
class FleetEditCaptainUI : public BaseComponent {
public:
    static constexpr int s_MaxFleetCount = 5;
    /// Ids; 0 for an empty slot.
    using Slots = std::array<int, s_MaxFleetCount>;

    /// The captains have changed.
    Engine::Callback<void()> OnModified;

    /// With `checkUsing` captains who are busy are not offered.
    void Init(std::shared_ptr<Slots> slots, bool checkUsing);
    /// Whether the slots have changed since then.
    bool IsModify() const { return _modify; }
    /// Empties all slots.
    void OnClickClearCaptain();
    /// Closes the page, which an EditFleetEvent tells.
    void OnEnd();

private:
    using CaptainPtr = std::shared_ptr<Captain>;

    void InitCaptainList();
    void InitCaptainListIcon();
    void SetCaptainScrollItem(FleetCaptainIcon& icon, const CaptainPtr& captain);
    void RefreshIcon();
    void SetCaptainIcon(int slot);
    void SelectCaptain(int captainId);
    void CancelCaptain(int slot);

    void ShowInformation(int index);
    /// Turns the panel to another captain, round the ends.
    void StepInformation(int step);

    void OnCaptainAdded(const AddCaptainNotifyEvent& event);
    void OnCaptainChanged(const CaptainNotifyEvent& event);

    bool IsSlotted(int captainId) const;
    bool IsCaptainUsing(int captainId) const;
    static CaptainPtr GetCaptain(int captainId);

    Engine::Field<FleetCaptainIcon> ListItemTemplate{this, "ListItemTemplate"};
    Engine::Field<Engine::SceneObject> EmptyObj{this, "EmptyObj", Engine::Unset::StaysEmpty};
    Engine::FieldList<FleetCaptainIcon> CaptainIcons{this, "CaptainIcons"};
    Engine::Field<FleetCaptainInformationUI> CaptainInformation{this, "CaptainInformation"};
    Engine::Field<FleetCaptainAbilityUI> CaptainAbility{this, "CaptainAbility", Engine::Unset::StaysEmpty};

    std::vector<CaptainPtr> _captainList;  ///< on offer, in their order
    std::shared_ptr<Slots> _inputCaptainIDList;
    RecordRows _captainIcons;  ///< theirs
    bool _checkCaptainUsing = true;
    bool _modify = false;
    int _selectIndex = 0;  ///< the captain whom the panel shows
};
