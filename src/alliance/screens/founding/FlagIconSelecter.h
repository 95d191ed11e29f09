#pragma once

#include "alliance/screens/founding/BaseFlagItemSelecter.h"

/// For the elements that have a picture.
class FlagIconSelecter : public BaseFlagItemSelecter {
private:
    void DoRefreshImage(Engine::RawImage& image, const TableManager::GuildFlagSetting& setting) override;
};
