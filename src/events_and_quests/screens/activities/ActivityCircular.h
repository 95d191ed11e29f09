#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class ActivityListInfo;
class Countdown;
class LanguageSwitcher;

namespace Engine {
class Graphic;
}

/// Names the activities that are running, one after another, with the time that is left of each. At each turn the
/// waiting rewards are counted anew.
class ActivityCircular : public BaseComponent {
public:
    void OnStart() override;

private:
    using Row = std::shared_ptr<ActivityListInfo>;

    void RunSchedule();
    void LoadActivity();
    void FadeIn(const Row& row);
    void UpdateView(const Row& row);

    Engine::Field<Engine::Graphic> NameGraphic{this, "NameGraphic"};
    Engine::Field<Engine::Graphic> CountdownGraphic{this, "CountdownGraphic"};
    Engine::Field<LanguageSwitcher> ActivityName{this, "ActivityName"};
    Engine::Field<::Countdown> Countdown{this, "Countdown"};
    Engine::Field<std::int32_t> CircularSecond{this, "CircularSecond", 15};

    std::vector<Row> _list;
    std::size_t _index = 0;  ///< of the row to show next
};
