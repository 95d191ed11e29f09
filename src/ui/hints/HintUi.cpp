#include "ui/hints/HintUi.h"

void HintUi::OnHintMessageRequest(HintType, const std::string&, const HintManager::Parameters&) {}
