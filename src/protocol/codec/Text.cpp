/*
 * Turns a message into readable lines and reads such lines back, both by walking the schema
 * tables, so no generated type has text code of its own. Printer goes through an object's fields
 * in table order and reads each value through its offset. Parser takes one word or sign at a time,
 * finds the field by name and writes through the same offset. Both treat the memory as the type
 * that kind and rule promise, so a table that disagrees with its struct breaks them alike.
 * Mistakes in the text end in Fail, which throws.
 */
#include "protocol/codec/Text.h"

#include <fmt/format.h>

#include <charconv>

#include "engine/ui/Utf8.h"
#include "protocol/codec/Codec.h"
#include "protocol/codec/Field.h"
#include "protocol/codec/Registry.h"
#include "protocol/codec/Wire.h"

namespace Protocol {
namespace {

constexpr std::string_view unknownFields = "?";

/// Calls `use` with the type that numbers of this kind are stored as.
template <class Use>
void WithNumberType(FieldKind kind, Use use) {
    // The argument passed to `use` carries only its type. Bool shares uint32 and Enumeration
    // shares int32 because Field stores them so; text and records have no number type, and for
    // them `use` is not called.
    switch (kind) {
        case FieldKind::Enumeration:
        case FieldKind::Int32:
            return use(std::int32_t{});
        case FieldKind::Int64:
            return use(std::int64_t{});
        case FieldKind::Bool:
        case FieldKind::UInt32:
            return use(std::uint32_t{});
        case FieldKind::UInt64:
            return use(std::uint64_t{});
        case FieldKind::Float:
            return use(float{});
        case FieldKind::Double:
            return use(double{});
        case FieldKind::String:
        case FieldKind::Bytes:
        case FieldKind::Record:
            break;
    }
}

bool IsText(FieldKind kind) {
    return kind == FieldKind::String || kind == FieldKind::Bytes;
}

class Printer {
public:
    void Print(const Object& object, int depth) {
        for (const FieldSchema& field : object.Type().fields) {
            // The offset counts from the start of the generated struct, so this relies on the
            // Object base lying at that start.
            const void* const source = reinterpret_cast<const std::byte*>(&object) + field.offset;
            if (field.kind == FieldKind::Record) {
                for (std::size_t i = 0; i < field.Records().count(source); ++i) {
                    const Object* const record = field.Records().at(source, i);
                    if (!record) continue;
                    Line(depth, "{} {{", field.name);
                    Print(*record, depth + 1);
                    Line(depth, "}}");
                }
            } else if (IsText(field.kind)) {
                const bool raw = field.kind == FieldKind::Bytes;
                if (field.rule != FieldRule::Single) {
                    for (const std::string& text : *static_cast<const std::vector<std::string>*>(source))
                        Line(depth, "{}: {}", field.name, Quoted(text, raw));
                } else if (const auto& text = *static_cast<const StringField*>(source); text.Specified()) {
                    Line(depth, "{}: {}", field.name, Quoted(text, raw));
                }
            } else {
                // The lambda gets the stored type as T and with it casts the source to a vector or
                // to the Slot at the base of Field.
                WithNumberType(field.kind, [&]<class T>(T) {
                    if (field.rule != FieldRule::Single) {
                        for (const T value : *static_cast<const std::vector<T>*>(source))
                            PrintNumber(field, value, depth);
                    } else if (const auto& slot = *static_cast<const Slot<T>*>(source); slot.specified) {
                        PrintNumber(field, slot.value, depth);
                    }
                });
            }
        }
        if (const auto unknown = object.UnknownFields(); !unknown.empty())
            Line(depth, "{}: {}", unknownFields, Quoted(unknown, true));
    }

    template <class... Arguments>
    void Line(int depth, fmt::format_string<Arguments...> format, Arguments&&... arguments) {
        fmt::format_to(std::back_inserter(text), "{:{}}", "", 2 * depth);
        fmt::format_to(std::back_inserter(text), format, std::forward<Arguments>(arguments)...);
        text += '\n';
    }

    std::string text;

private:
    template <class T>
    void PrintNumber(const FieldSchema& field, T value, int depth) {
        if (field.kind == FieldKind::Bool) return Line(depth, "{}: {}", field.name, value != 0);
        // The first member with the value gives the name; a value that has no member falls through
        // to the plain number, which Parser takes as well.
        if (field.kind == FieldKind::Enumeration)
            if (const auto* member = field.Enumeration().Find(static_cast<std::int32_t>(value)))
                return Line(depth, "{}: {}", field.name, member->name);
        Line(depth, "{}: {}", field.name, value);
    }

    static std::string Quoted(std::string_view text, bool raw) {
        std::string quoted = "\"";
        // TakeCharacter shortens `rest`, and the difference in length is the character just read.
        // It is handled whole, so that the bytes of a multi-byte character are all escaped or all
        // kept.
        while (!text.empty()) {
            std::string_view rest = text;
            Engine::TakeCharacter(rest);
            const std::string_view letter = text.substr(0, text.size() - rest.size());
            text = rest;
            const auto first = static_cast<unsigned char>(letter.front());
            // A quote becomes \" and a newline \x0a. With `raw`, bytes above 0x7f are escaped too:
            // é in a Bytes field is written as \xc3\xa9.
            if (first == '"' || first == '\\')
                quoted.append("\\").append(letter);
            else if (first < ' ' || (raw && first > 0x7f) || Engine::Printable(letter) != letter)
                for (const char byte : letter) quoted += fmt::format("\\x{:02x}", static_cast<unsigned char>(byte));
            else
                quoted += letter;
        }
        return quoted + '"';
    }
};

class Parser {
public:
    explicit Parser(std::string_view text) : _left(text) {}

    std::shared_ptr<Object> ParseMessage() {
        const std::string_view name = Word();
        const RecordSchema* const type = FindRecord(name);
        if (!type) Fail("there is no message " + std::string(name));
        auto message = type->create();
        Expect('{');
        ParseFields(*message, 1);
        if (SkipSpace(); !_left.empty()) Fail("text follows the message");
        return message;
    }

private:
    // The caller has taken the opening brace; this takes the closing one. Depth starts at 1 for
    // the message, so level 100 is still read and level 101 fails.
    void ParseFields(Object& object, int depth) {
        if (depth > MaxDepth) Fail("the records nest too deep");
        while (!Accept('}')) {
            const std::string_view name = Word();
            if (name == unknownFields) {
                Expect(':');
                object.KeepUnknown(Quoted());
                continue;
            }
            const auto fields = object.Type().fields;
            const auto found = std::ranges::find(fields, name, &FieldSchema::name);
            if (found == fields.end()) Fail(fmt::format("{} has no field {}", object.Type().ShortName(), name));
            ParseField(*found, reinterpret_cast<std::byte*>(&object) + found->offset, depth);
        }
    }

    void ParseField(const FieldSchema& field, void* target, int depth) {
        const bool single = field.rule == FieldRule::Single;
        if (field.kind == FieldKind::Record) {
            Accept(':');
            Expect('{');
            const RecordAccess& records = field.Records();
            // A single record named twice is opened again, so the second block adds to the first;
            // in a list each block becomes a new record in a group of its own.
            ParseFields(single ? records.open(target) : records.append(target, records.allocate(target, 1), 0),
                        depth + 1);
            return;
        }
        Expect(':');
        if (IsText(field.kind)) {
            if (single)
                *static_cast<StringField*>(target) = Quoted();
            else
                static_cast<std::vector<std::string>*>(target)->push_back(Quoted());
            return;
        }
        WithNumberType(field.kind, [&]<class T>(T) {
            const T value = Number<T>(field);
            if (!single) return static_cast<std::vector<T>*>(target)->push_back(value);
            // The exact Field type is unknown here, so both members of its base are set by hand,
            // as Field's assignment would do; without `specified` the value would count as absent.
            auto& slot = *static_cast<Slot<T>*>(target);
            slot.value = value;
            slot.specified = true;
        });
    }

    template <class T>
    T Number(const FieldSchema& field) {
        const std::string_view word = Word();
        if (field.kind == FieldKind::Bool && (word == "true" || word == "false")) return word == "true";
        if (field.kind == FieldKind::Enumeration)
            if (const auto* member = field.Enumeration().Find(word)) return static_cast<T>(member->value);
        T value{};
        const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
        // The whole word must be used up: `12a` stops early, and 3000000000 is out of range for an
        // int32. A Bool fails here even with a number, as only true and false count.
        if (error != std::errc() || end != word.data() + word.size() || field.kind == FieldKind::Bool)
            Fail(fmt::format("{} is no value for {}", word, field.name));
        return value;
    }

    std::string Quoted() {
        Expect('"');
        std::string text;
        for (;;) {
            if (_left.empty()) Fail("a text has no end");
            char letter = Take();
            if (letter == '"') return text;
            // Behind a backslash only x is special; any other character stands for itself, which
            // covers the escaped quote and backslash that Printer writes.
            if (letter == '\\' && !_left.empty()) {
                letter = Take();
                if (letter == 'x') {
                    unsigned char code = 0;
                    const std::string_view digits = _left.substr(0, 2);
                    // Exactly two digits must be read: when a quote follows `\x9`, from_chars
                    // stops after one digit and its end falls short.
                    if (std::from_chars(digits.data(), digits.data() + digits.size(), code, 16).ptr !=
                        digits.data() + 2)
                        Fail("two hexadecimal digits must follow \\x");
                    _left.remove_prefix(2);
                    letter = static_cast<char>(code);
                }
            }
            text += letter;
        }
    }

    std::string_view Word() {
        SkipSpace();
        const std::string_view word = _left.substr(0, _left.find_first_of(" \t\r\n:{}\"#"));
        if (word.empty()) Fail("a name or a number is missing");
        // A word cannot hold a line break, so it may be cut off without Take, which counts the
        // lines.
        _left.remove_prefix(word.size());
        return word;
    }

    bool Accept(char sign) {
        SkipSpace();
        if (!_left.starts_with(sign)) return false;
        _left.remove_prefix(1);
        return true;
    }
    void Expect(char sign) {
        if (!Accept(sign)) Fail(fmt::format("{} is missing", sign));
    }

    void SkipSpace() {
        // A comment is dropped up to its line break, which stays for the next round of the outer
        // loop; Take counts it there.
        while (!_left.empty() &&
               (_left[0] == '#' || std::string_view(" \t\r\n").find(_left[0]) != std::string_view::npos))
            if (Take() == '#')
                while (!_left.empty() && _left[0] != '\n') Take();
    }
    // Must not be called with nothing left; each caller checks that first.
    char Take() {
        const char letter = _left[0];
        _left.remove_prefix(1);
        if (letter == '\n') ++_line;
        return letter;
    }

    [[noreturn]] void Fail(const std::string& what) const { throw Error(fmt::format("line {}: {}", _line, what)); }

    std::string_view _left;
    int _line = 1;
};

}  // namespace

std::string ToText(const Object& message) {
    Printer printer;
    printer.Line(0, "{} {{", message.Type().ShortName());
    printer.Print(message, 1);
    printer.Line(0, "}}");
    // A member of a local object is not moved by a plain return; without std::move the text would
    // be copied.
    return std::move(printer.text);
}

std::shared_ptr<Object> FromText(std::string_view text) {
    return Parser(text).ParseMessage();
}

}  // namespace Protocol
