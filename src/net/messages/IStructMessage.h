#pragma once

#include <string>

#include "engine/object/Data.h"

namespace NetSystem {

/// A body of the transport itself, written field by field. Its class has a static function
/// `std::shared_ptr<Class> Deserialize(std::string_view body)`, which throws when the body is too short.
class IStructMessage : public Engine::Data {
public:
    /// Adds the body to the end of `ms` and answers its size.
    virtual int Serailize(std::string& ms) const = 0;
    std::string Serialize() const {
        std::string body;
        Serailize(body);
        return body;
    }
};

}  // namespace NetSystem
