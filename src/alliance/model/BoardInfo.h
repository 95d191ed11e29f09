#pragma once

#include <memory>

#include "protocol/messages/Forward.h"
#include "views/language/TranslateBase.h"

/// A post on an alliance's board.
class BoardInfo : public TranslateBase {
public:
    std::shared_ptr<Wire::DiplomacyBoard> Board;

    std::string GetOriginalContent() const override;
};
