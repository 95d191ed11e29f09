#include "core/memory/ObjectPool.h"

#include <algorithm>
#include <thread>

int Utility::DefaultPoolSize() {
    return std::max(1, int(std::thread::hardware_concurrency())) * 2;
}
