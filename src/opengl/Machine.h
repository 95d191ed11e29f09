#pragma once

namespace Engine {

struct SystemFacts;

/// Enters this machine's cores, memory and graphics, whose context must be current. A driver that draws on the
/// processor has no graphics memory. Facts that somebody has set already stay.
void DescribeMachine(SystemFacts& facts);

}  // namespace Engine
