#pragma once

#include "ui/effects/TraceObject.h"

/// Lets a number of icons fly from where something was earned to where it is kept.
class TraceEmission : public Engine::Component {
public:
    using Created = Engine::Callback<void(TraceObject& traceObject)>;

    Engine::Field<int> emissionPerFrame{this, "emissionPerFrame", 1};  ///< one more than this start in each frame
    Engine::Field<int> maxCorner{this, "maxCorner", 3};                ///< the ways have from 0 up to fewer corners
    Engine::Field<TraceObject> original{this, "template"};
    Engine::Field<float> randomRange{this, "randomRange", 30};
    /// Where the objects gather, from their start; used in turn.
    Engine::FieldList<Engine::Vector3> offset{this, "offset"};
    Engine::Field<Engine::Vector3> toOffset{this, "toOffset"};  ///< of the last point before the end
    Engine::Field<Engine::Transform> begin{this, "begin", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> end{this, "end", Engine::Unset::StaysEmpty};

    /// From `begin` to `end`. Each object is handed over before it starts.
    void Play(int count, Created onCreated = {});
    void Play(Engine::Transform& fromObj, const Engine::Vector3& to, int count, Created onCreated = {});

private:
    Engine::Routine Emit(Engine::Ref<Engine::Transform> from, Engine::Vector3 to, int count, Created onCreated);
    void Launch(Engine::Transform& from, const Engine::Vector3& to, int index, const Created& onCreated);
    std::deque<Engine::Vector3> FindWay(const Engine::Vector3& start, const Engine::Vector3& approach,
                                        int corners) const;
    Engine::Vector3 Scatter() const;
};
