/*
 * Answers what an element's words say and which words its kind accepts. Setting looks for the last
 * word and Text for the first, since the words of inner parts come before those of the lines that
 * use them. Flags and Keys are the vocabulary against which words can be checked, and SetsField
 * tells the dotted keys apart from it.
 */
#include "engine/kit/Element.h"

#include <algorithm>
#include <ranges>

namespace Engine::Kit {

// Searches from the back: of `width=10` from a part and `width=20` from its use, the second is
// returned. The pointer leads into `words` and holds until that vector changes.
const Word* Element::Setting(std::string_view key) const {
    for (const Word& word : std::views::reverse(words))
        if (word.Sets(key)) return &word;
    return nullptr;
}

const Word* Element::Text() const {
    const auto found = std::ranges::find(words, Word::Kind::Text, &Word::kind);
    return found == words.end() ? nullptr : &*found;
}

bool Element::Has(std::string_view flag) const {
    return std::ranges::any_of(words,
                               [&](const Word& word) { return word.kind == Word::Kind::Bare && word.value == flag; });
}

const std::vector<std::string>& Element::KindNames() {
    static const std::vector<std::string> names{"Box", "Row", "Column", "Cells", "Text", "Image"};
    return names;
}

const std::vector<std::string>& Element::Flags() const {
    const auto with = [](std::vector<std::string> own) {
        own.insert(own.end(), {"grow", "free", "hidden", "scope", "clip", "disabled"});
        return own;
    };
    // Built once and shared by all elements, so that a reference can be returned.
    static const std::vector<std::string> line = with({"even"}), text = with({"wrap"}), image = with({"tiled"}),
                                          other = with({});
    return IsLine() ? line : kind == Kind::Text ? text : kind == Kind::Image ? image : other;
}

std::vector<std::string> Element::Keys() const {
    std::vector<std::string> keys{"name",      "bind", "width",  "height", "size",   "minWidth",
                                  "minHeight", "at",   "margin", "click",  "change", "allow"};
    // The empty state yields the plain keys "color" and "skin".
    for (const std::string state : {"", ":hover", ":on", ":pressed", ":disabled"}) {
        keys.push_back("color" + state);
        if (kind != Kind::Text) keys.push_back("skin" + state);
    }
    if (IsLine() || kind == Kind::Cells) keys.insert(keys.end(), {"gap", "pad", "align"});
    if (kind == Kind::Cells) keys.insert(keys.end(), {"cell", "columns"});
    if (kind == Kind::Text) keys.insert(keys.end(), {"style", "align", "translator"});
    if (kind == Kind::Image) keys.push_back("icon");
    return keys;
}

bool SetsField(const Word& word) {
    return word.kind == Word::Kind::Setting && word.key.find('.') != std::string::npos;
}

}  // namespace Engine::Kit
