/*
 * Drives the bus by stepping only while a drain is wanted: a request notes the frame and switches
 * stepping on, and a later frame delivers and switches it off.
 */
#include "events/bus/EventSystemEntry.h"

using CommonUtility::EventSystem::EventSystem;

ENGINE_COMPONENT(EventSystemEntry);

void EventSystemEntry::Initialize() {
    if (_initialized || Instance() != this) return;
    _initialized = true;
    SetStepping(false);
    _frameCount = GetRuntime().Time().frame;
    EventSystem::Instance().SetExecuteEntry(this);
}

void EventSystemEntry::StartProcessEvent() {
    if (!_initialized) return;
    _frameCount = GetRuntime().Time().frame;
    SetStepping(true);
}

void EventSystemEntry::OnFrame() {
    // A drain asked for in frame 7 is held back while the frame is still 7.
    if (!_initialized || GetRuntime().Time().frame <= _frameCount) return;
    EventSystem::Instance().ExecuteProcess();
    SetStepping(false);
}

void EventSystemEntry::OnSingletonDestroy() {
    if (_initialized) EventSystem::Instance().SetExecuteEntry(nullptr);
    _initialized = false;
}
