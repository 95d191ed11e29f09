#include "social/screens/reports/ReplaySetting.h"

#include "core/singleton/LocalConfig.h"

LOCAL_CONFIG(ReplaySetting);
