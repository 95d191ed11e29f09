#pragma once

// Compiled once for all sources. Only what nearly every file needs and what hardly ever changes:
// an edit here or in the engine's core rebuilds everything. Headers still include what they use;
// header_check proves it.
#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/template/Event.h"
