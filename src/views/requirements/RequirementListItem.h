#pragma once

#include <functional>

#include "views/requirements/BaseRequirementList.h"

class ItemInfoBind;
class LanguageSwitcher;
class ScheduleInfoBind;
class TimeText;
namespace Engine {
class Button;
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class ManufactureConditionSetting;
class ManufactureMaterialSetting;
}  // namespace TableManager

namespace Utility::UI {
class UIRootHandler;
}

/// What a row asks of the home port, which fills this in.
struct BuildingWindowActions {
    /// Leads the player to the building and opens its window; `open` is the one that he is in, or null.
    std::function<void(int buildingId, Utility::UI::UIRootHandler* open)> goToBuilding;
};

/// One thing that a job takes. While it is not met, the row has a button that leads to the remedy. Amounts and times
/// follow by themselves; a row that the tables lack is logged and stays empty.
class RequirementListItem : public Engine::Component {
public:
    void SetConditionId(int conditionId);
    void SetSpecialConditionType(SpecialConditionType type);
    /// The add button asks for the resources of the whole list at once.
    void SetMaterialIdList(const std::vector<int>& materialIds, int index);
    void SetMaterialId(int materialId);
    void Clear();
    void OnItemAmountChanged(std::int64_t amount);

    void OnGoClick();
    void OnSpeedUpClick();
    void OnAddClick();

    void OnFrame() override;
    void OnDisabled() override { StopListening(); }
    void OnDestroyed() override { StopListening(); }

private:
    void SetSubject(const std::string& nameKey, const std::string& iconPath);
    void ShowState(bool isMet, Engine::Button& remedy);
    void GoToBuilding(int buildingId);
    void StopListening();

    Engine::Field<Engine::Image> icon{this, "icon"};  ///< the warning
    Engine::Field<Engine::SceneObject> metMark{this, "metMark", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Image> subjectImage{this, "subjectImage", Engine::Unset::StaysEmpty};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<TimeText> timeText{this, "timeText"};
    Engine::Field<Engine::Text> amountText{this, "amountText"};
    Engine::Field<Engine::Button> addBtn{this, "addBtn"};
    Engine::Field<Engine::Button> goBtn{this, "goBtn"};
    Engine::Field<Engine::Button> speedUpBtn{this, "speedUpBtn"};
    Engine::Field<Engine::Color> normalColor{this, "normalColor"};
    Engine::Field<Engine::Color> failedColor{this, "failedColor"};
    Engine::Field<bool> useKmbFormate{this, "useKmbFormate"};
    /// The building screen, when the row lies in it.
    Engine::Field<Utility::UI::UIRootHandler> buildingUi{this, "buildingUi", Engine::Unset::StaysEmpty};

    const TableManager::ManufactureMaterialSetting* _material = nullptr;
    const TableManager::ManufactureConditionSetting* _condition = nullptr;
    std::vector<int> _materialIdList;
    Utility::MemoryManagement::Counted<CommonUtility::EventSystem::EventListener> _listener;  ///< of a resource
    std::shared_ptr<ItemInfoBind> _itemInfo;                                                  ///< of any other material
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
    std::int64_t _itemAmountCached = -1;
    std::string _subjectPath;  ///< of the picture that is wanted now
};
