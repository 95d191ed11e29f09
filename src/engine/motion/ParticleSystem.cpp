/*
 * Computes particles from formulas instead of moving them frame by frame. An Emission holds only
 * times and a seed; whenever the renderer draws, Births goes back over the birth times of the
 * current play and the one before, and derives each particle from its number and age. NoteWay
 * records the object's path in late frames, so that particles which stay behind start where the
 * object was. Stop and Clear merely shift an emission's times, and a changed field also changes
 * particles that are already out.
 */
#include "engine/motion/ParticleSystem.h"

#include <limits>

#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/models/Noise.h"
#include "engine/motion/Stages.h"
#include "engine/object/Transform.h"
#include "engine/template/Operations.h"

namespace Engine {

ENGINE_COMPONENT(ParticleSystem);
ENGINE_OPERATION(ParticleSystem, Play);
ENGINE_OPERATION(ParticleSystem, Stop);
ENGINE_OPERATION(ParticleSystem, Clear);

namespace {

/// What drag makes of a flight: the velocity is `kept` times the first one plus `thrown` times the force, the way
/// `thrown` times the first velocity plus `pushed` times the force.
struct DraggedFlight {
    // Solves a velocity that changes by force - drag * velocity. Drag 1 over 1 second gives kept
    // 0.37, thrown 0.63 and pushed 0.37.
    DraggedFlight(float drag, float seconds) : kept(std::exp(-drag * seconds)) {
        // Near a drag of 0 the divisions would fail or lose their precision, so the formulas of
        // free flight take over.
        const bool isFree = drag < 0.01f;
        thrown = isFree ? seconds : (1 - kept) / drag;
        pushed = isFree ? seconds * seconds / 2 : (seconds - thrown) / drag;
    }
    float kept, thrown, pushed;
};

}  // namespace

/// Works out the particles of one emission.
class ParticleSystem::Births {
public:
    // Time, place and scale are read once, so all particles of a visit belong to the same moment.
    // The arguments are kept by reference and must outlive this object.
    Births(const ParticleSystem& system, const Emission& emission, const std::function<void(const Particle&)>& visit)
        : _system(system),
          _emission(emission),
          _visit(visit),
          _noise(emission.seed),
          _present(system.Present()),
          _scale(system.Scale()) {}

    void VisitAll() {
        // One round per duration, so a system that does not loop has a single burst: the second
        // would fall on the end, which is excluded. Bursts go first and leave the steady births
        // what remains of _left.
        if (_system.burst > 0) VisitSeries(0, _system.duration, _system.burst);
        // The series number gives these births other random numbers than burst particles with the
        // same number.
        if (_system.rate > 0) VisitSeries(1, 1.0 / _system.rate, 1);
    }

private:
    /// Of births at even intervals, the youngest first.
    void VisitSeries(int series, double interval, int atOnce) {
        if (interval <= 0) return;
        const double first = _emission.begun + _system.delay, end = _system.EmissionEnd(_emission);
        const double oldest = std::max(_present.time - _system.lifetime, _emission.cleared);
        // Starts at the latest round that has come. With first 10, interval 0.5 and the time 12.2
        // that is round 4, born at 12. During the delay the round is negative and nothing is
        // visited.
        for (auto round = std::int64_t(std::floor((std::min(_present.time, end) - first) / interval));
             round >= 0 && _left > 0; --round) {
            const double born = first + double(round) * interval;
            // Earlier rounds are older still, so the search can end here.
            if (born <= oldest) return;
            if (born >= end) continue;
            const Way::Stop cradle = _system.follows ? _present : _system._way.At(born, _present);
            // A particle's number must be the same in every frame, or it would jump about. With 5
            // at once, index 3 of round 2 is number 13.
            for (int index = 0; index < atOnce && _left > 0; ++index, --_left)
                Visit(int(round * atOnce + index), series, float(_present.time - born), cradle);
        }
    }

    void Visit(int number, int series, float seconds, const Way::Stop& cradle) const {
        const ParticleSystem& system = _system;
        // Each call draws the particle's next number, so the order of the calls below is part of
        // how it looks: a draw put in between changes all later ones.
        auto next = [&, drawn = 0]() mutable { return _noise.At(number, series, drawn++); };
        // With lifetime 2, variety 0.5 and a draw of 0.5 it lives 1.5 seconds, and 0.6 seconds
        // after its birth its age is 0.4.
        const float age = seconds / (system.lifetime * (1 - system.variety * next()));
        // Written this way round, the test also drops an age that is not a number.
        if (!(age >= 0 && age < 1)) return;

        // By the golden angle neighbours leave to different sides, so that few particles fill their cone evenly.
        constexpr double GoldenTurn = 0.381966;
        const float around = 2 * Pi * (float(std::fmod(number * GoldenTurn, 1.0)) + 0.15f * next());
        const Vector3 side{std::cos(around), 0, std::sin(around)};
        // The root favours wide angles, where the same number of particles has a larger circle to
        // fill. From 0 to 40 degrees, a draw of 0.25 gives 20.
        const float tilt = Mix(system.cone->x, system.cone->y, std::sqrt(next())) * RadiansPerDegree;
        const Vector3 direction = side * std::sin(tilt) + Vector3::Up() * std::cos(tilt);
        const Vector3 launch = cradle.rotation * direction * Mix(system.speed->x, system.speed->y, next());
        // Braces evaluate from left to right, which keeps the three draws in order.
        const Vector3 inCube{2 * next() - 1, 2 * next() - 1, 2 * next() - 1};
        // Points in the corners of the cube are pulled onto the unit ball, those inside it stay:
        // (1, 1, 1) becomes about 0.58 on each axis.
        const Vector3 start = inCube / std::max(Length(inCube), 1.0f) * system.area.Get() + side * system.ring;

        const DraggedFlight flight(system.drag, seconds);
        const Vector3& force = system.force;
        const float fullSize = system.startSize * (1 - system.variety * next()) * _scale;
        // Start and launch turn with the cradle, while the force keeps to the world's axes.
        const Particle particle{
            cradle.position + (cradle.rotation * start + launch * flight.thrown + force * flight.pushed) * _scale,
            (launch * flight.kept + force * flight.thrown) * _scale,
            fullSize * AmongStages(system.sizes.Get(), age, 1.0f),
            fullSize,
            AmongStages(system.colors.Get(), age, Color::White()),
            age,
            next()};
        if (particle.size > 0) _visit(particle);
    }

    const ParticleSystem& _system;
    const Emission& _emission;
    const std::function<void(const Particle&)>& _visit;
    const Models::Noise _noise;
    const Way::Stop _present;
    const float _scale;
    // Counts births that are tried, including those whose particle turns out to be over or without
    // size.
    int _left = MostParticles;
};

std::vector<ParticleSystem*> ParticleSystem::AllOf(const SceneObject& object) {
    std::vector<ParticleSystem*> systems = object.GetAll<ParticleSystem>();
    // Asks for the child's own switch, not for that of its parents, since the tree as a whole may
    // not be active yet.
    for (const Transform* const child : object.GetTransform().Children())
        if (child->GetObject().IsActiveSelf())
            std::ranges::copy(AllOf(child->GetObject()), std::back_inserter(systems));
    return systems;
}

double ParticleSystem::Now() const {
    return GetRuntime().Time().now;
}

double ParticleSystem::EmissionEnd(const Emission& emission) const {
    // Begun at 10 with delay 1 and duration 3, it ends at 14 unless it is stopped earlier. While a
    // looping system plays, stopped is infinite.
    return loops ? emission.stopped : std::min(emission.stopped, emission.begun + delay + duration);
}

Way::Stop ParticleSystem::Present() const {
    return {Now(), GetTransform().Position(), GetTransform().Rotation()};
}

float ParticleSystem::Scale() const {
    return std::abs(GetTransform().WorldScale().x);
}

bool ParticleSystem::IsAlive() const {
    return std::ranges::any_of(std::array{&_play, &_playBefore}, [this](const Emission* emission) {
        const double end = EmissionEnd(*emission);
        // The last births can live for one lifetime after the end, unless a later Clear took them
        // away. An empty Emission has 0 for both times and so is not alive.
        return Now() < end || (end > emission->cleared && Now() < end + lifetime);
    });
}

void ParticleSystem::ForParticles(const std::function<void(const Particle&)>& visit) const {
    // Each emission has its own limit, so up to twice MostParticles can be visited.
    for (const Emission* emission : {&_play, &_playBefore}) Births(*this, *emission, visit).VisitAll();
}

Bounds ParticleSystem::Reach(float stretch) const {
    const Vector3& place = GetTransform().Position();
    if (!IsAlive()) return {place, {}};
    // Flown for a whole lifetime, as thrown and pushed grow with time. The result is a generous
    // box, not a tight one.
    const DraggedFlight flight(drag, lifetime);
    const float fastest = std::max(std::abs(speed->x), std::abs(speed->y));
    const float largest = startSize * (sizes->empty() ? 1 : std::ranges::max(sizes.Get()));
    const float stretched = (fastest + Length(force.Get()) * flight.thrown) * stretch;
    const float radius = Length(area.Get()) + std::abs(ring) + fastest * flight.thrown + largest + stretched;
    const float scale = Scale();
    const Vector3 drift = force.Get() * (flight.pushed * scale);
    Bounds bounds = _way.BoundsWith(place);
    // The force carries particles to one side only. A drift of -4 in y lowers the center by 2 and
    // adds 4 to the height, which covers the stretch from 0 to -4.
    bounds.center += drift / 2;
    bounds.size +=
        Vector3{std::abs(drift.x), std::abs(drift.y), std::abs(drift.z)} + Vector3::One() * (2 * radius * scale);
    return bounds;
}

void ParticleSystem::NoteWay() {
    if (!follows) _way.Add(Present(), lifetime);
}

// Runs act on enabled systems from this object downwards; an inactive object is left out with
// everything below it. The lambda is handed to itself because it cannot call itself by name.
template <class Act>
void ParticleSystem::ForTree(Act act) {
    const auto visit = [&act](const auto& self, const SceneObject& object) -> void {
        if (!object.IsActive()) return;
        for (Component* const component : object.Components())
            if (auto* const system = dynamic_cast<ParticleSystem*>(component); system && system->IsEnabled())
                act(*system);
        for (const Transform* const child : object.GetTransform().Children()) self(self, child->GetObject());
    };
    visit(visit, GetObject());
}

void ParticleSystem::Play() {
    ForTree([](ParticleSystem& system) {
        constexpr double Never = std::numeric_limits<double>::infinity();
        if (system.IsPlaying()) return;
        // Particles of the last play may still need the places where they were born, so the way is
        // cleared only when none can be out.
        if (!system.IsAlive()) system._way.Clear();
        // At time 10 with a lifetime of 3 the emission counts as begun at 7, delay included.
        const double begun = system.Now() - (system.beginsGrown ? system.lifetime.Get() : 0);
        const int seed = system.GetRuntime().Service<Random>().Between(0, std::numeric_limits<int>::max());
        // Only two plays are remembered, so particles of the one before the last vanish here.
        // Cleared starts at minus infinity because a backdated play can begin below 0, where
        // births would otherwise count as cleared.
        system._playBefore = std::exchange(system._play, {begun, Never, -Never, seed});
        if (auto* const renderer = system.Get<ParticleRenderer>()) renderer->SetStepping(true);
    });
}

void ParticleSystem::Stop() {
    ForTree([](ParticleSystem& system) {
        // The minimum keeps an end that has already passed: an emission over at 14 and stopped at
        // 20 still ends at 14.
        system._play.stopped = std::min(system.EmissionEnd(system._play), system.Now());
    });
}

void ParticleSystem::Clear() {
    ForTree([](ParticleSystem& system) {
        // The emission itself goes on, and births after this moment show up as usual.
        system._play.cleared = system.Now();
        system._playBefore = {};
        system._way.Clear();
    });
}

void ParticleSystem::OnCreated() {
    if (auto* const renderer = Get<ParticleRenderer>()) renderer->_system = Ref<ParticleSystem>::Lasting(this);
}

void ParticleSystem::OnEnabled() {
    // Starts systems below as well, even where their own playsAtOnce is off. Those already started
    // ignore a second call.
    if (playsAtOnce) Play();
}

void ParticleSystem::OnDisabled() {
    _play = _playBefore = {};
}

}  // namespace Engine
