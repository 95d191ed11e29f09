/*
 * Rounds and formats attribute values, and replaces exact numbers by the text of the range they
 * fall in. InHundredths is the rounding behind the percentages here and in the ability texts. The
 * ranges are grouped by format on each reload, and ToApproximate searches one group.
 */
#include "tables/items/AttributeTypeSettings.h"

#include <cmath>

#include "core/types/Format.h"

namespace TableManager {

// 0.125 with two decimals goes 12.5, 1250, 12.5; with none it becomes 12, as the half goes to the
// even side under the default rounding mode.
double InHundredths(float value, int decimals) {
    // Multiplying in float rounds away conversion noise: 0.07f gives exactly 7 here, while a
    // double product would keep a tiny remainder.
    const float hundredths = value * 100.0f;
    const double places = std::pow(10.0, decimals);
    return std::nearbyint(double(hundredths) * places) / places;
}

AttributeTypeSettings::AttributeTypeSettings()
    : Table("AttributeType.bytes", {{"AttributeTypeID", &Row::AttributeTypeID},
                                    {"Name", &Row::Name, TextKey},
                                    {"Type", &Row::Type},
                                    {"DisplayType", &Row::DisplayType},
                                    {"Info", &Row::Info}}) {}

// Percentages keep up to four decimals, where the ability texts keep two. Other display types pass
// the value on unrounded.
std::string AttributeTypeSetting::GetValueString(int displayType, float value, bool signal) {
    const std::string_view sign = signal && value >= 0 ? "+" : "";
    if (displayType == Percentage) return Core::Format("{0}{1}%", sign, InHundredths(value, 4));
    return Core::Format("{0}{1}", sign, value);
}

std::string AttributeTypeSetting::GetAttributeValueString(std::string_view name, int displayType, float value) {
    return std::string(name) + GetValueString(displayType, value, true);
}

ApproximateSettings::ApproximateSettings()
    : Table("Approximate.bytes",
            {{"No", &Row::No}, {"Min", &Row::Min}, {"Max", &Row::Max}, {"Text", &Row::Text, TextKey}}) {}

void ApproximateSettings::OnReload() {
    // Row 3002 belongs to format 3, so a format has room for the numbers 0 to 999.
    _byFormat.Rebuild(GetAll(), [](const Row& row) { return row.No / 1000; });
}

// Both bounds are inclusive, so with ranges 1 to 10 and 10 to 20 the value 10 takes the text of
// whichever row comes first. Failures are not logged; the returned text itself reports them.
std::string ApproximateSettings::ToApproximate(int formatTypeId, int value) {
    const RowList<Row> ranges = GetInstance()._byFormat.Find(formatTypeId);
    if (!ranges) return Core::Format("[{0}] there is no such format type", formatTypeId);
    for (const Row* range : *ranges)
        if (range->Min <= value && value <= range->Max) return range->Text;
    return Core::Format("[{0}] the table has no range for the value: {1}", formatTypeId, value);
}

}  // namespace TableManager
