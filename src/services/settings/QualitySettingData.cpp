/*
 * Derives one level's entry from another's, which stays unchanged.
 */
#include "services/settings/QualitySettingData.h"

QualitySettingData QualitySettingData::ShallowCopy(GameConfig::QuilityLevel level) const {
    QualitySettingData copy = *this;
    copy._quilityLevel = level;
    return copy;
}
