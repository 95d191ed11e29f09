#pragma once

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::Security {

/// Whether the table files in the bundles are enciphered; a settings asset.
class EncryptConfig : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<bool> enableEncrypt{this, "enableEncrypt"};
};

}  // namespace Utility::Security
