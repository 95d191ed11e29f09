#pragma once

#include "events/bus/DeclareEvent.h"

namespace Utility::Resource {

// Sent after each run of failed tries; the tries go on.

EVENT(FirstBundleDownloadFailedEvent);
EVENT(ManifestDownloadFailedEvent);

}  // namespace Utility::Resource
