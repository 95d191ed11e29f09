/*
 * Announces its nodes to the walkers' manager, with one event for each of its areas on creation,
 * and withdraws them with a single event on destruction. Both use the id of the scene object as
 * the key.
 */
#include "base/scene/ambience/folk/FolkRegister.h"

#include "base/scene/ambience/WindingNode.h"
#include "base/scene/ambience/folk/FolkEvents.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"

using CommonUtility::EventSystem::EventSystem;

ENGINE_COMPONENT(FolkRegister);

Folk::WalkNodes FolkRegister::Nodes() const {
    HOTFIX(Nodes);
    Folk::WalkNodes nodes;
    for (WindingNode* const node : _nodes) nodes.emplace_back(node);
    return nodes;
}

void FolkRegister::GetAllNodes() {
    HOTFIX(GetAllNodes);
    // Emptied first, so a second call does not list the nodes twice.
    _nodes.Resize(0);
    for (WindingNode* const node : GetObject().GetAllInChildren<WindingNode>(Engine::Inactive::Include))
        _nodes.Add() = node;
}

void FolkRegister::OnCreated() {
    HOTFIX(OnCreated);
    // Must come before the loop, which sends the list as it then stands; one that was filled in
    // the template is kept.
    if (_nodes.Empty()) GetAllNodes();
    for (const FolkArea area : _area)
        EventSystem::Instance().SendEvent(Folk::FolkRegisterEvent::Register(int(area), GetObject().GetId(), Nodes()));
}

void FolkRegister::OnDestroyed() {
    HOTFIX(OnDestroyed);
    if (GetRuntime().IsRunning())
        EventSystem::Instance().SendEvent(Folk::FolkRegisterEvent::UnregisterAll(GetObject().GetId()));
}
