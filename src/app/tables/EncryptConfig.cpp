/*
 * Registers the EncryptConfig asset type, whose field the header declares.
 */
#include "app/tables/EncryptConfig.h"

#include "engine/template/AssetFields.h"

namespace Utility::Security {

ENGINE_ASSET(EncryptConfig);

}  // namespace Utility::Security
