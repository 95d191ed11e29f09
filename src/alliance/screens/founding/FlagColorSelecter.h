#pragma once

#include "alliance/screens/founding/BaseFlagItemSelecter.h"

/// For the colours, whose toggles show enough.
class FlagColorSelecter : public BaseFlagItemSelecter {
private:
    void DoRefreshImage(Engine::RawImage&, const TableManager::GuildFlagSetting&) override {}
};
