#pragma once

#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class DoCheckGuildFlagEvent;

/// Shows an alliance's flag on a mesh of the world map, and holds its slot in the atlas while it is seen. Until the
/// flag is known it shows nothing.
class FlagRequester : public BaseComponent {
public:
    /// The object with the mesh; its own when there is none.
    Engine::Field<Engine::SceneObject> target{this, "target"};

    /// -1 for none.
    void SetGuildId(int guildId);
    // From the object that carries it.
    void DoBecameVisible();
    void DoBecameInvisible();

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    static constexpr int NoGuild = -1;

    void OnCheckGuildFlag(const DoCheckGuildFlagEvent& event);
    /// Starts GetGuildFlagUV in place of the one that may be waiting.
    void Refresh();
    Engine::Routine GetGuildFlagUV();
    void ShowSlot(Engine::Vector2 offset);
    void ReleaseHold();

    int _prev = NoGuild;  ///< the alliance that it shows
    bool _isHolding = false;
    std::shared_ptr<Engine::Material> _material;
    Counted<EventListener> _listener;  ///< while it is seen
    Engine::RoutineHandle _waiting;
};
