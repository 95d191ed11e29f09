#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class Captain;
class IMaxFleetProvider;
class LanguageSwitcher;
class UITextHandler;

/// An ability and its value.
class FleetCaptainAbilityItemUI : public Engine::Component {
public:
    void Init(const std::string& nameKey, const std::string& value);
    void InitValue(const std::string& value);

private:
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<UITextHandler> ValueText{this, "ValueText"};
};

/// What the captains of a fleet add to it together.
class FleetCaptainAbilityUI : public Engine::Component {
public:
    /// Nulls are passed over.
    void Refresh(const std::vector<std::shared_ptr<Captain>>& captains);

private:
    int MaxFleetSize() const;

    Engine::Field<FleetCaptainAbilityItemUI> FleetSizeUI{this, "FleetSizeUI"};
    Engine::Field<FleetCaptainAbilityItemUI> ItemUI{this, "ItemUI"};  ///< the first row, from which the others are made
    Engine::Field<IMaxFleetProvider> _maxFleetProvider{this, "_maxFleetProvider", Engine::Unset::StaysEmpty};

    RecordRows _rows;
};
