#pragma once

#include <cstdint>
#include <string>

#include "engine/template/Event.h"

// Events with one argument that data can bind to operations.
using BoolInvokeEvent = Engine::Event<bool>;
using IntInvokeEvent = Engine::Event<std::int32_t>;
using LongInvokeEvent = Engine::Event<std::int64_t>;
using FloatInvokeEvent = Engine::Event<float>;
using StringInvokeEvent = Engine::Event<std::string>;
using Vector3InvokeEvent = Engine::Event<Engine::Vector3>;
