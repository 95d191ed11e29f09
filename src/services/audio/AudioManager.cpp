/*
 * Holds only the component macro; the methods are inline in the header.
 */
#include "services/audio/AudioManager.h"

namespace Utility::Audio {

ENGINE_COMPONENT(AudioManager);

}  // namespace Utility::Audio
