#pragma once

#include <string>

#include "battle/units/records/BaseSetting.h"
#include "core/types/OrderedMap.h"

namespace GameLogic {

/// The setting of a bare visual effect. No factory makes it: it is given its id and its template.
class EffectSetting final : public BaseSetting {
public:
    EffectSetting(int id, std::string templatePath) : _templatePath(std::move(templatePath)) {
        Id = id;
        IsClient = true;
        TemplatePath = _templatePath;
    }

    void FetchPreloadTemplates(Core::OrderedSet<std::string>& preloadTemplates) const {
        if (!_templatePath.empty()) preloadTemplates.insert(_templatePath);
    }

private:
    const std::string _templatePath;
};

}  // namespace GameLogic
