#pragma once

#include <memory>
#include <string_view>

#include "alliance/screens/buildings/GuildBuildingStateIconCollection.h"

class GuildBuildingInfo;
class TimeText;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// Base of what shows a building of the player's alliance with its state. Its hit points and the time that is left
/// follow the clock.
class GuildBuildingStateView : public Engine::Component {
public:
    void OnFrame() override;

protected:
    /// The names that a subclass has for what all of them show.
    struct FieldNames {
        std::string_view hitPoints, time, icons;
    };
    explicit GuildBuildingStateView(const FieldNames& names);

    const std::shared_ptr<GuildBuildingInfo>& Building() const { return _buildingInfo; }
    /// Null for none: the marks of its state vanish, and the rest stays as it is.
    void ShowBuilding(std::shared_ptr<GuildBuildingInfo> building);

    Engine::Field<Engine::Text> hitPointsText;
    Engine::Field<Engine::Image> hpPercentage{this, "hpPercentage"};
    Engine::Field<TimeText> restTimeText;
    Engine::Field<Engine::Image> stateIcon{this, "stateIcon"};
    Engine::Field<std::shared_ptr<GuildBuildingStateIconCollection>> stateIcons;
    Engine::Field<Engine::SceneObject> redFrame{this, "redFrame", Engine::Unset::StaysEmpty};  ///< while it burns

private:
    void ShowState();

    std::shared_ptr<GuildBuildingInfo> _buildingInfo;
    int _lastHp = -1;
};
