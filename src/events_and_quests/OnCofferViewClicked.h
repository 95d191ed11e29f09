#pragma once

#include "engine/object/Callback.h"

class CofferInfo;

/// Told which reward coffer of an activity was clicked.
using OnCofferViewClicked = Engine::Callback<void(CofferInfo&)>;
