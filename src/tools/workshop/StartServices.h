#pragma once

/// Starts the timers and the sound engine, for scenes to which no application has led. Doing so again does no harm.
void StartServices();
