#pragma once

#include <functional>

#include "engine/motion/ParticleRenderer.h"
#include "engine/motion/Way.h"

namespace Engine {

/// One particle at one moment, in the world.
struct Particle {
    Vector3 position, velocity;
    float size;      ///< a radius
    float fullSize;  ///< before the factor of its age
    Color color;
    float age;     ///< the part of its life that is over
    float chance;  ///< from 0 to 1, the same all its life
};

/// Emits particles for a time, or until it is stopped; each of them lives on for its own time. No particle is kept:
/// each follows from its number and its age when it is drawn. All lengths grow with the object.
class ParticleSystem final : public Component {
public:
    using Requires = Companions<ParticleRenderer>;
    /// Of one play that are out at a time; the oldest give way.
    static constexpr int MostParticles = 2000;

    Field<bool> playsAtOnce{this, "playsAtOnce", true};  ///< as soon as it is enabled
    Field<float> delay{this, "delay"};                   ///< before the emission, in seconds
    Field<float> duration{this, "duration", 1};          ///< of the emission, in seconds
    Field<bool> loops{this, "loops"};
    Field<bool> beginsGrown{this, "beginsGrown"};  ///< as if it had played for a lifetime already
    Field<int> burst{this, "burst"};               ///< particles at the start of each round
    Field<float> rate{this, "rate"};               ///< more of them in each second

    Field<Vector3> area{this, "area"};     ///< the radii of the ball in which they are born
    Field<float> ring{this, "ring"};       ///< how far that ball lies from the y axis, on the side to which they leave
    Field<Vector2> cone{this, "cone"};     ///< least and most degrees between their way and the object's y axis
    Field<Vector2> speed{this, "speed"};   ///< least and most
    Field<float> drag{this, "drag"};       ///< the part of their speed that they lose, per second
    Field<Vector3> force{this, "force"};   ///< an acceleration, along the axes of the world
    Field<bool> follows{this, "follows"};  ///< they move with the object, instead of staying behind it

    Field<float> lifetime{this, "lifetime", 1};  ///< of a particle at most, in seconds
    Field<float> startSize{this, "startSize", 1};
    Field<float> variety{this, "variety"};  ///< by what part of these two a particle may fall short
    // What a particle goes through in its life, evenly.
    Field<std::vector<float>> sizes{this, "sizes"};  ///< factors
    Field<std::vector<Color>> colors{this, "colors"};

    /// Those on the object and below it that act once the object does. Also for a prototype or a tree that is just
    /// coming to life.
    static std::vector<ParticleSystem*> AllOf(const SceneObject& object);

    // These act on the systems below the object as well.
    /// Begins to emit, unless it does so already.
    void Play();
    /// Ends the emission; particles that are out live on.
    void Stop();
    /// Takes away the particles that are out.
    void Clear();

    /// Whether it emits.
    bool IsPlaying() const { return Now() < EmissionEnd(_play); }
    /// Whether it emits or particles are still out.
    bool IsAlive() const;
    /// Visits those that are out: of this play and of the one before.
    void ForParticles(const std::function<void(const Particle&)>& visit) const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class ParticleRenderer;
    class Births;

    /// In game time.
    struct Emission {
        double begun = 0, stopped = 0;
        double cleared = 0;  ///< what was born until then is gone
        int seed = 0;
    };

    /// Remembers where the object is, for the particles that are born now.
    void NoteWay();
    /// Around all that may be out, stretched by the way of so many seconds.
    Bounds Reach(float stretch) const;

    double Now() const;
    double EmissionEnd(const Emission& emission) const;
    Way::Stop Present() const;
    float Scale() const;
    template <class Act>
    void ForTree(Act act);

    Emission _play, _playBefore;
    Way _way;
};

}  // namespace Engine
