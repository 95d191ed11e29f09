#pragma once

#include <cstdint>

// The experience that all levels above this one take together.
std::int64_t ExpUpToTopLevel(int level);
std::int64_t ExpUpToTopVip(int vip);

/// What the VIP level after this one takes; 0 at the top.
int ExpOfNextVip(int vip);
