#include "engine/object/ComponentClass.h"

/// Marks objects in scene data; it does nothing.
class TaskRunner : public Engine::Component {};

ENGINE_COMPONENT(TaskRunner);
