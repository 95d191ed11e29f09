#include "tables/items/AttributeTypeSettings.h"

namespace TableManager {

AttributeTypeSettings::AttributeTypeSettings()
    : Table("AttributeType.bytes", {{"AttributeTypeID", &Row::AttributeTypeID},
                                    {"Name", &Row::Name, TextKey},
                                    {"Type", &Row::Type},
                                    {"DisplayType", &Row::DisplayType},
                                    {"Info", &Row::Info}}) {}

ApproximateSettings::ApproximateSettings()
    : Table("Approximate.bytes",
            {{"No", &Row::No}, {"Min", &Row::Min}, {"Max", &Row::Max}, {"Text", &Row::Text, TextKey}}) {}

}  // namespace TableManager
