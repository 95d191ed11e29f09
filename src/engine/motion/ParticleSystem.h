#pragma once

#include "engine/view/Renderer.h"

namespace Engine {

/// Shows the particles of the system beside it; can be hidden without stopping them.
class ParticleRenderer final : public Renderer {
public:
    /// The part of the object's space that the particles may reach.
    Field<Bounds> reach{this, "reach", Bounds{{}, Vector3::One()}};

    Bounds WorldBounds() const override { return ToWorld(reach); }
};

/// Emits particles for a time, or until it is stopped; each of them lives on for its own time. What is known are these
/// times: the particles themselves are made where they are drawn. Costs nothing per frame.
class ParticleSystem final : public Component {
public:
    using Requires = Companions<ParticleRenderer>;

    Field<float> duration{this, "duration", 1};  ///< of the emission, in seconds
    Field<bool> loops{this, "loops"};
    Field<float> lifetime{this, "lifetime", 1};  ///< of a particle, in seconds
    Field<float> startSize{this, "startSize", 1};
    Field<bool> playsAtOnce{this, "playsAtOnce", true};  ///< as soon as it is enabled

    // These act on the systems below the object as well.
    /// Begins to emit, unless it does so already.
    void Play();
    /// Ends the emission; particles that are out live on.
    void Stop();
    /// Takes away the particles that are out.
    void Clear();

    /// Whether it emits.
    bool IsPlaying() const { return Now() < EmissionEnd(); }
    /// Whether it emits or particles are still out.
    bool IsAlive() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    double Now() const;
    double EmissionEnd() const;
    template <class Act>
    void ForTree(Act act);

    // Game times.
    double _begun = 0, _stopped = 0, _cleared = 0;
};

}  // namespace Engine
