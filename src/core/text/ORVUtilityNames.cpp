/*
 * Builds display texts for names, items, coordinates and distances, partly with rich text tags.
 * The functions are layered: the overload that takes a colour object ends in the one that takes a
 * colour code, the kingdom name wraps the guild name, and distances and amounts rely on the number
 * functions of the same namespace. Item names come from the TextSources service, with the enum's
 * text as the fallback.
 */
#include <array>
#include <cmath>

#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/maths/ColorText.h"
#include "tables/items/ItemTypes.h"

namespace ORVUtility {

// Wraps from the inside out: colour, italic, bold, size. OwnSize leaves the size tag out, and with
// it the blank that follows its closing tag.
std::string RichTextEffect(std::string_view content, std::string_view colorCode, TextStyle textStyle, int size) {
    std::string text = Core::Format("<color=#{0}>{1}</color>", colorCode, content);
    if (textStyle == TextStyle::Italic || textStyle == TextStyle::Both) text = Core::Format("<i>{0}</i>", text);
    if (textStyle == TextStyle::Bold || textStyle == TextStyle::Both) text = Core::Format("<b>{0}</b>", text);
    return size == OwnSize ? text : Core::Format("<size={0}>{1}</size> ", size, text);
}

// The transparency of the colour is dropped, so the code passed on holds only red, green and blue.
std::string RichTextEffect(std::string_view content, const Engine::Color& color, TextStyle textStyle, int size) {
    return RichTextEffect(content, Engine::ColorCode(color, Engine::Alpha::Drop), textStyle, size);
}

Engine::Color CaptainQualityColor(std::int32_t quality) {
    // Built once, on the first call. Each parse result is dereferenced unchecked, so a new entry
    // must be a colour code that ParseColor accepts.
    static const std::array s_QualityColor{
        Engine::Color::White(),           *Engine::ParseColor("#7eec91ff"), *Engine::ParseColor("#7eb2ffff"),
        *Engine::ParseColor("#fe8de7ff"), *Engine::ParseColor("#e6de86ff"),
    };
    // Qualities count from 1 and are clamped to the table: 0 gives the first colour, 3 the third
    // and 9 the last.
    return s_QualityColor[std::size_t(std::clamp(quality, 1, int(s_QualityColor.size())) - 1)];
}

std::string ItemNeedAmountText(std::int32_t amount, std::int32_t needAmount) {
    // Only a shortage is coloured, and only the owned amount; having exactly the needed amount
    // counts as enough.
    return amount < needAmount ? Core::Format("<color=#F47C7CFF>{0}</color> / {1}", amount, needAmount)
                               : Core::Format("{0} / {1}", amount, needAmount);
}

std::string ItemAmountText(EItemType itemType, std::int64_t amount) {
    const auto& itemName = Engine::Service<TextSources>().itemName;
    const std::optional<std::string> name = itemName ? itemName(std::int32_t(itemType)) : std::nullopt;
    // The placeholders are swapped, so the amount stands before the name: 1500 pieces read "1,500"
    // and then the name.
    const std::string text =
        Core::Format("{1} {0}", name ? *name : Core::EnumText(itemType), ConvertIntToStringWithCommas(amount));
    // Gold and diamonds get their colour only when the item table supplied the name; the fallback
    // from the enum stays plain.
    if (name && itemType == EItemType::eGOLD) return RichTextEffect(text, "FFEB04");
    if (name && itemType == EItemType::eDIAMOND) return RichTextEffect(text, "5defc8ff");
    return text;
}

// Without a guild the brackets disappear as well, so no empty pair stands before the name.
std::string NameWithGuildName(std::string_view shortGuildName, std::string_view name) {
    const std::string written = Core::AsWritten(name, Core::KeyMarks);
    return shortGuildName.empty() ? written : Core::Format("[{0}]{1}", Core::AsWritten(shortGuildName), written);
}

std::string NameWithColoringGuildName(std::string_view shortGuildName, std::string_view name) {
    const std::string written = Core::AsWritten(name);
    return shortGuildName.empty()
               ? written
               : Core::Format("<color=#C9F7FFFF>[{0}]</color>{1}", Core::AsWritten(shortGuildName), written);
}

std::string NameWithKingdomAndGuild(std::int32_t kingdomID, std::string_view shortGuildName, std::string_view name) {
    // Kingdoms count from 1; a lower number means that there is none to show, and only the blank
    // after it remains.
    const std::string kingdom = kingdomID < 1 ? "" : Core::Format("#{0}", kingdomID);
    return Core::Format("{0} {1}", kingdom, NameWithGuildName(shortGuildName, name));
}

std::string CoordinateSymbolString(std::string_view symbol, std::int32_t v) {
    return Core::Format("{0}:{1}", symbol, v);
}

std::string CoordinateString(std::int32_t k, std::int32_t x, std::int32_t y) {
    const std::string place = Core::Format("{0} {1}", CoordinateSymbolString("X", x), CoordinateSymbolString("Y", y));
    // A kingdom below 1 is left out together with its blank: 3, 120, 45 gives "K:3 X:120 Y:45",
    // and 0, 120, 45 gives "X:120 Y:45".
    return k < 1 ? place : Core::Format("{0} {1}", CoordinateSymbolString("K", k), place);
}

std::string DistanceString(std::int32_t distance) {
    // The appended letter joins the one from ConvertToK: 800 gives "800M" and 1500 gives "1.5KM".
    return ConvertToK(distance) + "M";
}

std::string DistanceString(Engine::Vector2 now, Engine::Vector2 target) {
    // The cast applies before the multiplication, so parts of a map unit are dropped: a distance
    // of 12.7 becomes 12, then 12000, and reads "12KM". The product must fit 32 bits, which holds
    // up to 2,147,483 units.
    return DistanceString(std::int32_t(Engine::Distance(now, target)) * 1000);
}

}  // namespace ORVUtility
