#pragma once

/// Lets the lower areas ask the features, through their records of functions. The answers are those of the
/// process-wide subsystems, and "none" while there are none.
void FillInFeatureSources();
