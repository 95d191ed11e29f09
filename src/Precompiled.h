#pragma once

// Compiled once for all sources: the standard headers that nearly every file needs. Headers of our own must not
// stand here: #pragma once tells files apart by their times, so a precompiled header from the cache of another
// checkout would bring them in twice.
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
