/*
 * Writes out the parts that a template uses, until a tree of plain elements remains. A Part is
 * read from its line into parameters, slots and a body, and Parts finds it by name, in its own
 * collection before the shared one. Expansion checks a line's conditions, fills in parameters,
 * expands the children and then makes a plain element or uses a part. For a part it expands the
 * body with a new Use, which holds the arguments and the children waiting for slots. Words of
 * inner lines come first, so those of the outer lines win.
 */
#include "engine/kit/Parts.h"

#include <algorithm>
#include <cctype>

namespace Engine::Kit {

namespace {

using ParameterKind = Part::Parameter::Kind;

Part::Parameter ReadParameter(const Word& word) {
    const std::string& value = word.value;
    // Tested before the plain text, which would otherwise take the dots as part of the name.
    if (word.kind == Word::Kind::Text && value.ends_with("..."))
        return {ParameterKind::Texts, value.substr(0, value.size() - 3), word};
    if (word.kind == Word::Kind::Text) return {ParameterKind::Text, value, word};
    if (word.kind == Word::Kind::Bare && value.ends_with('?'))
        return {ParameterKind::Flag, value.substr(0, value.size() - 1), word};
    if (word.kind != Word::Kind::Setting)
        word.source.Fail("a parameter is written \"text\", name=, name=usual, name=one|other or flag?");
    // Quotes keep a "|" in a usual value from being read as choices.
    if (word.isQuoted || value.find('|') == std::string::npos) return {ParameterKind::Setting, word.key, word};
    Part::Parameter parameter{ParameterKind::Choice, word.key, word};
    // For "one|other" it takes "one" at 0 and "other" at 4, and then stands at 10, past the size
    // of 9. The first choice later serves as the usual one.
    for (std::size_t start = 0; start <= value.size(); start += parameter.choices.back().size() + 1)
        parameter.choices.push_back(value.substr(start, value.find('|', start) - start));
    return parameter;
}

/// `slot for=header` has a name, `slot` has none.
std::string SlotName(const Line& slot) {
    const auto name = std::ranges::find_if(slot.words, [](const Word& word) { return word.Sets("for"); });
    return name == slot.words.end() ? "" : name->value;
}

void CollectSlots(const Line& line, std::set<std::string>& slots) {
    // A slot without a name is kept as "", so there can be one of those as well.
    if (line.head == "slot" && !slots.insert(SlotName(line)).second) line.source.Fail("this slot is there twice");
    for (const Line& child : line.children) CollectSlots(child, slots);
}

/// Takes all settings of a key out of the words.
std::vector<Word> TakeSettings(std::vector<Word>& words, std::string_view key) {
    // Copies before erasing and keeps the order, so callers can treat the last one as the one that
    // holds.
    std::vector<Word> taken;
    std::ranges::copy_if(words, std::back_inserter(taken), [&](const Word& word) { return word.Sets(key); });
    std::erase_if(words, [&](const Word& word) { return word.Sets(key); });
    return taken;
}

/// The template, or one use of a part.
struct Use {
    // `part` is null for the template itself. `user` points to the Use whose line uses this part,
    // which lives on the stack of the expansion further out.
    Author author = TheTemplate;
    const Part* part = nullptr;
    const Use* user = nullptr;
    std::map<std::string, std::vector<Word>> arguments;  ///< empty lists for those without a value
    std::map<std::string, std::vector<Element>> slots;

    const std::vector<Word>& Argument(const std::string& name, const Source& source) const {
        // A parameter without a value has an empty list here, so a missing entry means a misspelt
        // name.
        const auto found = arguments.find(name);
        if (found == arguments.end()) source.FailUnknown("there is no parameter", name, KeysOf(arguments));
        return found->second;
    }

    /// What `if=`, `unless=` and `each=` ask for.
    const std::vector<Word>& ArgumentIn(const Word& setting) const {
        if (!setting.value.starts_with('$')) setting.source.Fail(setting.key + "= takes a parameter, such as $icon");
        return Argument(setting.value.substr(1), setting.source);
    }

    bool IsGiven(const Word& setting) const {
        const std::vector<Word>& values = ArgumentIn(setting);
        // The text "false" counts as not given, so `flag=false` switches a flag off.
        return !values.empty() && values[0].value != "false";
    }

    /// Adds the word with the parameters filled in, unless one of them has no value.
    void Fill(Word word, std::vector<Word>& words) const {
        word.author = author;
        // Quoted words are not searched, so a "$" in them stays. In "$x,$y" with 4 and 8, the
        // first round makes "4,$y" and goes on at 1, and the second makes "4,8".
        for (std::size_t at = 0; !word.isQuoted && (at = word.value.find('$', at)) != std::string::npos;) {
            std::size_t end = at + 1;
            while (end < word.value.size() && std::isalnum(static_cast<unsigned char>(word.value[end]))) ++end;
            const std::vector<Word>& values = Argument(word.value.substr(at + 1, end - at - 1), word.source);
            if (values.empty()) return;
            // The parameter is the whole value, so all its arguments are added, a word for each.
            // That is how a parameter with "..." hands on several texts.
            if (end - at == word.value.size()) {
                // An argument stays its author's word, so that its names and its faults are found where it stands.
                for (Word value : values) {
                    // A bare `$title` becomes a text if the argument was quoted. In `width=$size`
                    // the word stays a setting with the key width.
                    value.kind = word.kind == Word::Kind::Bare && value.isQuoted ? Word::Kind::Text : word.kind;
                    value.key = word.key;
                    words.push_back(std::move(value));
                }
                return;
            }
            word.value.replace(at, end - at, values[0].value);
            // Moves past what was inserted, so a "$" within an argument is not filled in again.
            at += values[0].value.size();
        }
        words.push_back(std::move(word));
    }

    /// Whether the word is one of the part's arguments, which it is from now on.
    bool Take(const Word& word) {
        for (const Part::Parameter& parameter : part->parameters) {
            std::vector<Word>& values = arguments[parameter.name];
            if (word.kind == Word::Kind::Text) {
                // A text goes to the first parameter that still has room. With "title" and
                // "lines...", the first text becomes the title and the rest become lines.
                if (parameter.kind != ParameterKind::Texts &&
                    (parameter.kind != ParameterKind::Text || !values.empty()))
                    continue;
                values.push_back(word);
            } else if (word.Sets(parameter.name)) {
                if (parameter.kind == ParameterKind::Choice && !std::ranges::count(parameter.choices, word.value))
                    word.source.FailUnknown(part->name + " has no " + word.key, word.value, parameter.choices);
                // Replaces an earlier value, so the last setting in a line holds.
                values = {word};
                // Marked as quoted so that Fill turns a bare `$title` into a text, even for an
                // argument written as `title=Dock`.
                if (parameter.kind == ParameterKind::Text) values[0].isQuoted = true;
            } else if (word.kind == Word::Kind::Bare && std::ranges::count(parameter.choices, word.value)) {
                // A choice may be named by its value alone, without the parameter's name.
                values = {word};
            } else if (word.kind == Word::Kind::Bare && parameter.kind == ParameterKind::Flag &&
                       word.value == parameter.name) {
                values = {word.With("true")};
            } else {
                // What no parameter wants stays among the words and then applies to the object
                // that the part makes.
                continue;
            }
            return true;
        }
        return false;
    }

    void TakeUsualValues() {
        // Runs after the arguments are taken, so that a usual value does not fill a place meant
        // for one. Asking for each parameter by name also creates its entry, and Argument relies
        // on that. Texts, flags and settings declared as `name=` stay empty.
        for (const Part::Parameter& parameter : part->parameters) {
            std::vector<Word>& values = arguments[parameter.name];
            Word usual = parameter.declaration;
            // A usual value belongs to this use of the part, so names in it are seen inside the
            // part and not by its user.
            usual.author = author;
            if (values.empty() && parameter.kind == ParameterKind::Choice) values = {usual.With(parameter.choices[0])};
            if (values.empty() && parameter.kind == ParameterKind::Setting && !usual.value.empty()) values = {usual};
        }
    }
};

class Expansion {
public:
    explicit Expansion(const Parts& parts) : _parts(parts) {}

    void Expand(const Line& line, Use& use, std::vector<Element>& elements) {
        // The conditions are taken out before Fill sees the words, because they need the
        // parameter's name and not its value. All `if=` must be given, and one given `unless=` is
        // enough to drop the line with its children.
        std::vector<Word> written = line.words;
        for (const Word& condition : TakeSettings(written, "if"))
            if (!use.IsGiven(condition)) return;
        for (const Word& condition : TakeSettings(written, "unless"))
            if (use.IsGiven(condition)) return;
        const std::vector<Word> each = TakeSettings(written, "each");
        if (each.empty()) return ExpandOnce(line, written, use, elements);
        // Iterates over a copy, since the loop overwrites the argument "each". A nested
        // `each=$each` would otherwise change the list it walks through.
        for (const Word& value : std::vector(use.ArgumentIn(each.back()))) {
            // Lets the line and those below it refer to the current value as `$each`.
            use.arguments["each"] = {value};
            ExpandOnce(line, written, use, elements);
        }
    }

private:
    void ExpandOnce(const Line& line, const std::vector<Word>& written, Use& use, std::vector<Element>& elements) {
        std::vector<Word> words;
        for (const Word& word : written) use.Fill(word, words);
        if (line.head == "slot") return FillSlot(line, std::move(words), use, elements);

        std::vector<Element> children;
        // Children are expanded with the Use of the line they stand in. A `$name` below the use of
        // a part therefore means a parameter of the surrounding part, not of the one being used.
        for (const Line& child : line.children) Expand(child, use, children);
        const Part* const part = _parts.Find(line.head);
        Element element =
            part ? UsePart(*part, line, use, words, std::move(children)) : Plain(line, std::move(children));
        // Comes after UsePart, which has removed the arguments from the words, and before the
        // words are added, so that element.Text() still tells whether the part brought a text of
        // its own.
        CheckWords(words, element, part);
        // Added behind the words from the part's body, so that a setting at the use overrides the
        // one inside. The authors grow in the same order.
        element.words.insert(element.words.end(), words.begin(), words.end());
        element.authors.push_back(use.author);
        element.head = line.head;
        element.source = line.source;
        elements.push_back(std::move(element));
    }

    /// What a slot's line says holds for its children, unless they say otherwise.
    static void FillSlot(const Line& line, std::vector<Word> words, Use& use, std::vector<Element>& elements) {
        if (!use.part) line.source.Fail("only parts have slots");
        TakeSettings(words, "for");
        // Moves the children out and leaves the slot empty, so they are placed once and UsePart
        // does not add them again.
        for (Element& child : std::exchange(use.slots[SlotName(line)], {})) {
            // Put in front, where a child's own settings come later and win.
            child.words.insert(child.words.begin(), words.begin(), words.end());
            elements.push_back(std::move(child));
        }
    }

    Element Plain(const Line& line, std::vector<Element> children) const {
        const std::vector<std::string>& kinds = Element::KindNames();
        const auto kind = std::ranges::find(kinds, line.head);
        if (kind == kinds.end()) {
            std::vector<std::string> known = _parts.Names();
            known.insert(known.end(), kinds.begin(), kinds.end());
            line.source.FailUnknown("there is no part", line.head, known);
        }
        // `in=` is taken out by UsePart alone. A child that still has it here stands below a plain
        // element.
        for (const Element& child : children)
            if (const Word* const slot = child.Setting("in")) slot->source.Fail(line.head + " has no slots");
        // The position in KindNames becomes the kind, so both must keep the same order.
        return {.kind = Element::Kind(kind - kinds.begin()), .children = std::move(children)};
    }

    /// Takes the arguments out of the words.
    Element UsePart(const Part& part, const Line& line, const Use& user, std::vector<Word>& words,
                    std::vector<Element> children) {
        std::string chain = part.name;
        // Climbs from use to use up to the template, whose part is null. A part met again would
        // expand without end, and the message shows the way there, such as "A > B > A". A part
        // placed below another use of itself is fine, because children are expanded before their
        // part is entered.
        for (const Use* outer = &user; outer->part; outer = outer->user) {
            chain = outer->part->name + " > " + chain;
            if (outer->part == &part) line.source.Fail("the part " + part.name + " contains itself: " + chain);
        }
        // A fresh number for each use keeps the names inside two uses of the same part apart.
        Use use{.author = ++_lastAuthor, .part = &part, .user = &user};
        std::erase_if(words, [&use](const Word& word) { return use.Take(word); });
        use.TakeUsualValues();
        for (Element& child : children) {
            const std::vector<Word> slot = TakeSettings(child.words, "in");
            // The unnamed slot need not be declared, since its children have a place at the end of
            // the object. `upper_bound("")` leaves it out of the proposals.
            if (!slot.empty() && !part.slots.contains(slot.back().value))
                slot.back().source.FailUnknown(part.name + " has no slot", slot.back().value,
                                               {part.slots.upper_bound(""), part.slots.end()});
            use.slots[slot.empty() ? "" : slot.back().value].push_back(std::move(child));
        }
        // Gives a slot as many empty words as it has children, so that `if=$header` in the body
        // asks whether the slot is filled. A parameter with the same name keeps its arguments.
        // This must come before the body is expanded, which empties the slots.
        for (const std::string& slot : part.slots)
            use.arguments.emplace(slot, std::vector<Word>(use.slots[slot].size()));
        std::vector<Element> made;
        Expand(part.body, use, made);
        // Conditions or `each=` on the body's first line can yield none or several elements, which
        // only shows for the arguments at hand.
        if (made.size() != 1) part.body.source.Fail("a part is one object, whatever its parameters are");
        // If the body has an unnamed slot, it has emptied this list already. Otherwise the
        // children go below the part's own object, after those it made.
        std::ranges::move(use.slots[""], std::back_inserter(made[0].children));
        for (const Part::Parameter& parameter : part.parameters) {
            std::ranges::copy(parameter.choices, std::back_inserter(made[0].choices));
            if (parameter.kind == ParameterKind::Flag) made[0].choices.push_back(parameter.name);
        }
        return std::move(made[0]);
    }

    static void CheckWords(const std::vector<Word>& words, const Element& element, const Part* part) {
        const std::string& head = part ? part->name : Element::KindNames()[std::size_t(element.kind)];
        std::vector<std::string> keys = element.Keys();
        // `in=` is allowed on every element, because only the line above can tell whether there is
        // such a slot.
        keys.emplace_back("in");
        // There is room for one text, and none if the part's body has set it. The exchange below
        // uses it up.
        bool takesText = element.kind == Element::Kind::Text && !element.Text();
        for (const Word& word : words) {
            if (word.kind == Word::Kind::Text && !std::exchange(takesText, false))
                word.source.Fail(head + " has no use for the text \"" + word.value + "\"");
            if (word.kind != Word::Kind::Setting || SetsField(word) || std::ranges::count(keys, word.key)) continue;
            // The parameters are added just for the message, so that a misspelt argument gets a
            // fitting proposal.
            if (part) std::ranges::transform(part->parameters, std::back_inserter(keys), &Part::Parameter::name);
            word.source.FailUnknown(head + " has no setting", word.key, keys);
        }
    }

    const Parts& _parts;
    Author _lastAuthor = TheTemplate;
};

}  // namespace

Part::Part(const Line& line) {
    if (line.head != "part" || line.words.empty() || line.words[0].kind != Word::Kind::Bare)
        line.source.Fail("expected the word part and its name");
    if (line.children.size() != 1)
        line.source.Fail("a part is one object: indent one line below it, the rest below that");
    name = line.words[0].value;
    // Starts behind the part's name.
    std::transform(line.words.begin() + 1, line.words.end(), std::back_inserter(parameters), ReadParameter);
    body = line.children[0];
    CollectSlots(body, slots);
}

void Parts::Add(const Line& line) {
    Part part(line);
    // Find also looks among the shared parts, so these cannot be redefined. A kind's name is
    // refused because a part is looked up before the kinds and would hide it.
    if (Find(part.name) || std::ranges::count(Element::KindNames(), part.name))
        line.source.Fail("there is a part " + part.name + " already");
    // The key is read from the line, since `part` is moved from in the same call.
    _parts.emplace(line.words[0].value, std::move(part));
}

const Part* Parts::Find(const std::string& name) const {
    const auto found = _parts.find(name);
    return found != _parts.end() ? &found->second : _shared ? _shared->Find(name) : nullptr;
}

std::vector<std::string> Parts::Names() const {
    std::vector<std::string> names = KeysOf(_parts);
    if (_shared) std::ranges::copy(_shared->Names(), std::back_inserter(names));
    return names;
}

// The template's own Use has no part and no parameters. `if=`, `unless=`, `each=` and slot
// therefore fail in this line, and a line that passes gives exactly one element.
Element Parts::Expand(const Line& line) const {
    Use use;
    std::vector<Element> elements;
    Expansion(*this).Expand(line, use, elements);
    return std::move(elements.at(0));
}

}  // namespace Engine::Kit
