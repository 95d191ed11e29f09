#pragma once

#include <memory>
#include <vector>

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class Captain;
class CaptainGroup;
class CommonToggleView;
class HeadquarterCaptainUI;
class HireCaptainEvent;
class MedalGroup;
namespace Engine {
class GridLayoutGroup;
class ScrollRect;
}  // namespace Engine
namespace TableManager {
class CaptainSetting;
}

/// The captains: on the first tab those who can be hired and then the player's own, on the second those who are still
/// to be won, with their medals. It opens with a HeadquarterInitData.
class HeadquarterUI : public Utility::UI::UIRootHandler {
public:
    enum class LabelType { Captain = 0, Medal = 1 };

    void OnCreated() override;
    void OnShow() override;

    /// False for one who is not listed (yet), which leads to the top.
    bool ScrollToCaptain(int captainID);

private:
    void SetLabelType(int type);
    void RefreshContent();
    void RefreshCaptainList();
    void SortCaptainList();
    void FillCell(HeadquarterCaptainUI& cell, const std::shared_ptr<Captain>& captain);
    void FillEmptyCell(HeadquarterCaptainUI& cell, const TableManager::CaptainSetting& setting);
    void OnClickCaptain(const std::shared_ptr<Captain>& captain);
    void OnShowMedalLink(const TableManager::CaptainSetting& captainSetting, int medalCount);
    void OnRecvHireCaptainEvent(const HireCaptainEvent& event);
    /// Celebrates a captain when he was hired a moment ago.
    void OpenCaptain(int index, bool isHired);

    Engine::Field<CommonToggleView> ToggleView{this, "ToggleView"};
    Engine::Field<Engine::ScrollRect> ScrollRect{this, "ScrollRect"};
    Engine::Field<Engine::GridLayoutGroup> GridLayout{this, "GridLayout"};
    Engine::Field<HeadquarterCaptainUI> CaptainUI{this, "CaptainUI"};
    Engine::Field<Engine::SceneObject> allWonNotice{this, "allWonNotice"};

    const CaptainGroup* _captainGroup = nullptr;
    const MedalGroup* _medalGroup = nullptr;
    LabelType _curType = LabelType::Captain;
    std::vector<const TableManager::CaptainSetting*> _hireList;  ///< not the player's, but with medals enough
    std::vector<std::shared_ptr<Captain>> _captainList;
    std::vector<const TableManager::CaptainSetting*> _lockList;
    RecordRows _cells;
};
