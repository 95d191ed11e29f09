#include "social/screens/reports/BattleReportDetailUI.h"

ENGINE_COMPONENT(BattleReportDetailUI);
