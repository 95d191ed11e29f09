// A plug-in for protoc: writes the C++ side of the schema, plain structs with the tables that the codec reads.
//
// A message becomes a struct in the namespace of its package. An enumeration that stands alone in a message, as
// `message EErrorCode { enum Values {...} }`, is a list of values for int32 fields: it becomes the global
// `enum class EErrorCode`. (Two enumerations side by side cannot share a member's name in a schema file.)
#include <fmt/format.h>
#include <google/protobuf/compiler/code_generator.h>
#include <google/protobuf/compiler/plugin.h>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream.h>
#include <google/protobuf/unknown_field_set.h>
#include <openssl/evp.h>

#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace {

using namespace google::protobuf;

// Stands in front of every output file name and of the includes between those files, so the output
// folder of protoc must be on the include path.
constexpr const char* headerFolder = "protocol/messages/";

// The numbers of the options in Options.proto.
constexpr int registeredPackageOption = 50000;
constexpr int localOption = 50001;
constexpr int schemaDateOption = 50002;

// Thrown when the schema holds something that cannot be generated; GenerateAll catches it and
// hands the text to protoc as the error.
struct SchemaError {
    std::string text;
};

/// The texts of an option that protoc does not know.
std::vector<std::string> TextOptions(const Message& options, int number) {
    std::vector<std::string> texts;
    const UnknownFieldSet& unknown = options.GetReflection()->GetUnknownFields(options);
    // Options without a compiled-in extension end up among the unknown fields. A repeated one
    // gives several texts in their order; length_delimited presumes that the option is a string.
    for (int i = 0; i < unknown.field_count(); ++i)
        if (unknown.field(i).number() == number) texts.push_back(unknown.field(i).length_delimited());
    return texts;
}

std::string Replace(std::string text, std::string_view from, std::string_view to) {
    // The search goes on behind the inserted text, so a replacement that contains `from` is not
    // replaced again. In `a.b`, with `::` for the dot, the hit is at 1, the text becomes `a::b`
    // and the search resumes at 3.
    for (std::size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

bool IsValueList(const Descriptor& message) {
    return message.field_count() == 0 && message.nested_type_count() == 0 && message.enum_type_count() == 1 &&
           message.enum_type(0)->name() == "Values";
}
bool IsValueList(const EnumDescriptor& type) {
    return type.containing_type() && IsValueList(*type.containing_type());
}

/// The full C++ name, `::ProtocolDefine::RechargeStep::Step`.
template <class T>
std::string CppName(const T& type) {
    return "::" + Replace(type.full_name(), ".", "::");
}
template <>
std::string CppName(const EnumDescriptor& type) {
    // `EErrorCode.Values` in any package becomes `::EErrorCode`: the message lends its name and
    // the package is dropped.
    if (IsValueList(type)) return "::" + type.containing_type()->name();
    return "::" + Replace(type.full_name(), ".", "::");
}

/// The table of an enumeration, a global constant.
std::string TableName(const EnumDescriptor& type) {
    // `::a::B::Kind` gives `a_B_Kind_Members`, a single identifier that can stand outside any
    // namespace.
    return Replace(CppName(type).substr(2), "::", "_") + "_Members";
}

template <class T>
std::string RegisteredName(const T& type) {
    // The option puts another package into the registered name: with `x` for the package `a.b`,
    // the type `a.b.M` keeps `.M` and becomes `x.M`. Its C++ name is not touched.
    const auto package = TextOptions(type.file()->options(), registeredPackageOption);
    if (package.empty()) return type.full_name();
    return package[0] + type.full_name().substr(type.file()->package().size());
}

/// The comment beside or above a declaration of the schema, as one line.
template <class T>
std::string Comment(const T& declaration) {
    SourceLocation location;
    if (!declaration.GetSourceLocation(&location)) return {};
    std::string text = location.leading_comments + location.trailing_comments;
    // Line breaks go without a space in their place: the lines of a comment usually begin with
    // one, so " one" and " two" join to "one two". A text of blanks only is erased whole, and then
    // no comment is written.
    text = Replace(text, "\n", "");
    text.erase(0, text.find_first_not_of(' '));
    return text;
}
template <class T>
std::string CommentAbove(const T& declaration, const std::string& indent) {
    const std::string text = Comment(declaration);
    return text.empty() ? "" : fmt::format("{}/// {}\n", indent, text);
}
template <class T>
std::string CommentBeside(const T& declaration) {
    const std::string text = Comment(declaration);
    return text.empty() ? "" : "  ///< " + text;
}

std::string NumberType(const FieldDescriptor& field) {
    switch (field.type()) {
        case FieldDescriptor::TYPE_INT32:
            return "std::int32_t";
        case FieldDescriptor::TYPE_INT64:
            return "std::int64_t";
        case FieldDescriptor::TYPE_UINT32:
            return "std::uint32_t";
        case FieldDescriptor::TYPE_UINT64:
            return "std::uint64_t";
        case FieldDescriptor::TYPE_BOOL:
            return "bool";
        case FieldDescriptor::TYPE_FLOAT:
            return "float";
        case FieldDescriptor::TYPE_DOUBLE:
            return "double";
        case FieldDescriptor::TYPE_ENUM:
            return CppName(*field.enum_type());
        default:
            // Catches the sint, fixed and sfixed types and groups. WriteHeader reaches this before
            // the tables of the same file are written, so Kind and WireTypeOf need no check of
            // their own in their default branches.
            throw SchemaError{field.full_name() + ": the codec has no " + field.type_name() + " fields"};
    }
}

std::string Kind(const FieldDescriptor& field) {
    switch (field.type()) {
        case FieldDescriptor::TYPE_INT32:
            return "Int32";
        case FieldDescriptor::TYPE_INT64:
            return "Int64";
        case FieldDescriptor::TYPE_UINT32:
            return "UInt32";
        case FieldDescriptor::TYPE_UINT64:
            return "UInt64";
        case FieldDescriptor::TYPE_BOOL:
            return "Bool";
        case FieldDescriptor::TYPE_ENUM:
            return "Enumeration";
        case FieldDescriptor::TYPE_FLOAT:
            return "Float";
        case FieldDescriptor::TYPE_DOUBLE:
            return "Double";
        case FieldDescriptor::TYPE_STRING:
            return "String";
        case FieldDescriptor::TYPE_BYTES:
            return "Bytes";
        default:
            return "Record";
    }
}

/// As in the tags of the wire format.
int WireTypeOf(const FieldDescriptor& field) {
    // A packed list is a single length-delimited block, whatever its elements are, so this must
    // come before the look at the element type.
    if (field.is_packed()) return 2;
    switch (field.type()) {
        case FieldDescriptor::TYPE_DOUBLE:
            return 1;
        case FieldDescriptor::TYPE_STRING:
        case FieldDescriptor::TYPE_BYTES:
        case FieldDescriptor::TYPE_MESSAGE:
            return 2;
        case FieldDescriptor::TYPE_FLOAT:
            return 5;
        default:
            return 0;
    }
}

/// The further template argument of a Protocol::Field that does not read 0 when it is absent.
std::string DefaultValue(const FieldDescriptor& field) {
    if (field.type() == FieldDescriptor::TYPE_BOOL) return field.default_value_bool() ? ", true" : "";
    if (field.type() == FieldDescriptor::TYPE_ENUM) {
        // Without a declared default, protobuf reports the first member. An enumeration that
        // starts at 1 therefore needs the argument, while one that starts at 0 agrees with Field's
        // own default.
        const EnumValueDescriptor& value = *field.default_value_enum();
        return value.number() != 0 ? fmt::format(", {}::{}", CppName(*field.enum_type()), value.name()) : "";
    }
    if (field.has_default_value())
        throw SchemaError{field.full_name() + ": the codec has no defaults of " + field.type_name() + " fields"};
    return "";
}

std::string MemberType(const FieldDescriptor& field) {
    std::string element;
    switch (field.type()) {
        case FieldDescriptor::TYPE_MESSAGE:
            element = fmt::format("std::shared_ptr<{}>", CppName(*field.message_type()));
            break;
        case FieldDescriptor::TYPE_STRING:
        case FieldDescriptor::TYPE_BYTES:
            element = field.is_repeated() ? "std::string" : "Protocol::StringField";
            break;
        default:
            element = NumberType(field);
    }
    if (field.is_repeated()) {
        // The text form reads such lists as vectors of uint32 and int32. Neither std::vector<bool>
        // nor a vector of an enum class is one, so its cast would reach the wrong type.
        if (field.type() == FieldDescriptor::TYPE_BOOL || field.type() == FieldDescriptor::TYPE_ENUM)
            throw SchemaError{field.full_name() + ": the codec has no lists of " + field.type_name()};
        return fmt::format("std::vector<{}>", element);
    }
    // Also called for texts and records, where the result is dropped, so that a default declared
    // on a text is refused too.
    const std::string defaultValue = DefaultValue(field);
    if (field.type() == FieldDescriptor::TYPE_MESSAGE || field.type() == FieldDescriptor::TYPE_STRING ||
        field.type() == FieldDescriptor::TYPE_BYTES)
        return element;
    return fmt::format("Protocol::Field<{}{}>", element, defaultValue);
}

/// Collects the text of one output file.
class Output {
public:
    template <class... Arguments>
    void Add(fmt::format_string<Arguments...> format, Arguments&&... arguments) {
        fmt::format_to(std::back_inserter(_text), format, std::forward<Arguments>(arguments)...);
    }
    void Write(compiler::GeneratorContext& context, const std::string& name) const {
        std::unique_ptr<io::ZeroCopyOutputStream> stream(context.Open(name));
        // The temporary ends with this statement and gives its unused buffer back before `stream`
        // is closed; in the other order it would reach for a dead stream.
        io::CodedOutputStream(stream.get()).WriteString(_text);
    }

private:
    std::string _text;
};

std::string LowerCase(std::string name) {
    for (char& letter : name)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return name;
}

/// 32 hexadecimal digits that change with the definitions in the files.
std::string Digest(const std::vector<const FileDescriptor*>& files) {
    std::string definitions;
    for (const FileDescriptor* file : files) {
        FileDescriptorProto definition;
        // CopyTo leaves out the source locations, so editing a comment in the schema keeps the
        // digest. The order of the files does count.
        file->CopyTo(&definition);
        definition.AppendToString(&definitions);
    }
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    EVP_Digest(definitions.data(), definitions.size(), digest, &size, EVP_md5(), nullptr);
    return fmt::format("{:02x}", fmt::join(digest, digest + size, ""));
}

/// Writes all files for one call of protoc, which sees the whole schema.
class Generator {
public:
    Generator(const std::vector<const FileDescriptor*>& files, compiler::GeneratorContext& context)
        : _files(files), _context(context) {
        // Keys can only be given once all names are in, because a key is the rank in the sorted
        // map: `b` registered before `a` still gets 1, and `a` gets 0. Adding a type thus shifts
        // the keys of those behind it.
        for (const FileDescriptor* file : files) {
            for (int i = 0; i < file->enum_type_count(); ++i) Register(*file->enum_type(i));
            for (int i = 0; i < file->message_type_count(); ++i) Register(*file->message_type(i));
        }
        int key = 0;
        for (auto& [name, type] : _registry) type.key = key++;
    }

    void Write() {
        WriteForward();
        for (const FileDescriptor* file : _files) {
            WriteHeader(*file);
            WriteTables(*file);
        }
        WriteRegistry();
    }

private:
    struct Registered {
        std::string schema;  ///< the C++ name of its table
        bool isEnumeration;
        int key = 0;
    };

    template <class T>
    void Register(const T& type, const std::string& schema) {
        constexpr bool isEnumeration = std::is_same_v<T, EnumDescriptor>;
        // Names are compared in lower case, so two types that differ only in capitals clash, as do
        // types of two packages that are registered under one.
        if (!_registry.emplace(LowerCase(RegisteredName(type)), Registered{schema, isEnumeration}).second)
            throw SchemaError{type.full_name() + " is declared twice"};
    }
    void Register(const EnumDescriptor& type) { Register(type, TableName(type)); }
    void Register(const Descriptor& type) {
        // A value list has no body and its fields are int32, so it gets no key and no table.
        // EMsgType is remembered on the way, because its members give the messages their ids.
        if (IsValueList(type)) {
            if (type.name() == "EMsgType") _messageIds = type.enum_type(0);
            return;
        }
        Register(type, CppName(type) + "::Schema");
        for (int i = 0; i < type.enum_type_count(); ++i) Register(*type.enum_type(i));
        for (int i = 0; i < type.nested_type_count(); ++i) Register(*type.nested_type(i));
    }

    /// The registry is ordered by name, capitals counting as small letters.
    template <class T>
    int Key(const T& type) const {
        const auto found = _registry.find(LowerCase(RegisteredName(type)));
        return found == _registry.end() ? -1 : found->second.key;
    }
    int MessageId(const Descriptor& type) const {
        // A message has an id when EMsgType has a member of the same name: with `MSG_A = 5`, the
        // message `MSG_A` gets 5. Nested messages are ruled out first, so that one with such a
        // name does not take the id.
        const auto* id = _messageIds && !type.containing_type() ? _messageIds->FindValueByName(type.name()) : nullptr;
        return id ? id->number() : -1;
    }

    static std::string Namespace(const FileDescriptor& file) { return Replace(file.package(), ".", "::"); }
    static std::string HeaderName(const FileDescriptor& file) {
        // `shop/item.proto` gives `protocol/messages/shop/item.h`; only the part from the last dot
        // on is cut off.
        return headerFolder + file.name().substr(0, file.name().rfind('.')) + ".h";
    }

    void WriteForward() {
        Output out;
        out.Add("#pragma once\n");
        for (const FileDescriptor* file : _files) {
            out.Add("\nnamespace {} {{\n", Namespace(*file));
            // Nested types cannot be declared from outside their struct, so only top-level
            // messages stand here. That is enough for a std::shared_ptr member to a message that
            // is defined further down or elsewhere.
            for (int i = 0; i < file->message_type_count(); ++i)
                if (!IsValueList(*file->message_type(i))) out.Add("struct {};\n", file->message_type(i)->name());
            out.Add("}}\n");
        }
        // The alias leads to the package of the first file, so the order in which protoc hands
        // over the files matters, and there must be at least one.
        out.Add("\nnamespace Wire = {};\n", Namespace(*_files.front()));
        out.Write(_context, fmt::format("{}Forward.h", headerFolder));
    }

    void WriteHeader(const FileDescriptor& file) {
        std::vector<const Descriptor*> messages;
        std::vector<const EnumDescriptor*> valueLists;
        for (int i = 0; i < file.message_type_count(); ++i) {
            const Descriptor& message = *file.message_type(i);
            IsValueList(message) ? valueLists.push_back(message.enum_type(0)) : messages.push_back(&message);
        }

        Output out;
        out.Add("#pragma once\n\n#include <cstdint>\n{}#include <string_view>\n",
                messages.empty() ? "" : "#include <memory>\n#include <string>\n");
        if (!messages.empty()) {
            out.Add(
                "#include <vector>\n\n"
                "#include \"protocol/codec/Field.h\"\n#include \"protocol/codec/Object.h\"\n"
                "#include \"{}Forward.h\"\n",
                headerFolder);
            // Imports that are not generated in this run have no header here and are passed over;
            // including them would break the build.
            for (int i = 0; i < file.dependency_count(); ++i)
                if (std::ranges::find(_files, file.dependency(i)) != _files.end())
                    out.Add("#include \"{}\"\n", HeaderName(*file.dependency(i)));
        }
        for (const EnumDescriptor* type : valueLists) {
            out.Add("\n{}", CommentAbove(*type->containing_type(), ""));
            WriteEnumeration(out, *type, type->containing_type()->name(), "");
            WriteNaming(out, *type);
        }
        if (!messages.empty()) {
            out.Add("\nnamespace {} {{\n", Namespace(file));
            for (int i = 0; i < file.enum_type_count(); ++i) {
                out.Add("\n{}", CommentAbove(*file.enum_type(i), ""));
                WriteEnumeration(out, *file.enum_type(i), file.enum_type(i)->name(), "");
            }
            std::set<const Descriptor*> written;
            for (const Descriptor* message : messages) WriteAfterItsTypes(out, *message, written);
            out.Add("\n");
            // The declarations come after the structs, since a nested enumeration cannot be named
            // from outside until its struct is complete. They stand in the namespace of their
            // type, where argument-dependent lookup finds them.
            for (int i = 0; i < file.enum_type_count(); ++i) WriteNaming(out, *file.enum_type(i));
            for (const Descriptor* message : messages) WriteNestedNaming(out, *message);
            out.Add("}}  // namespace {}\n", Namespace(file));
        }
        out.Write(_context, HeaderName(file));
    }

    static void WriteEnumeration(Output& out, const EnumDescriptor& type, const std::string& name,
                                 const std::string& indent) {
        out.Add("{}enum class {} : std::int32_t {{\n", indent, name);
        for (int i = 0; i < type.value_count(); ++i)
            out.Add("{}    {} = {},{}\n", indent, type.value(i)->name(), type.value(i)->number(),
                    CommentBeside(*type.value(i)));
        out.Add("{}}};\n", indent);
    }

    /// Lets Core::EnumName and its relatives list, print and read the members.
    static void WriteNaming(Output& out, const EnumDescriptor& type) {
        out.Add("std::string_view EnumDeclaration({});\n", CppName(type));
    }
    static void WriteNestedNaming(Output& out, const Descriptor& message) {
        for (int i = 0; i < message.enum_type_count(); ++i) WriteNaming(out, *message.enum_type(i));
        for (int i = 0; i < message.nested_type_count(); ++i) WriteNestedNaming(out, *message.nested_type(i));
    }

    /// A type that lies in another struct can only be named once that struct stands.
    void WriteAfterItsTypes(Output& out, const Descriptor& message, std::set<const Descriptor*>& written) {
        // The message is marked before its types are visited: this ends the recursion when two
        // structs need each other or one needs its own nested types.
        if (!written.insert(&message).second) return;
        std::set<const Descriptor*> needed;
        CollectOuterTypes(message, needed);
        for (const Descriptor* outer : needed)
            if (outer->file() == message.file()) WriteAfterItsTypes(out, *outer, written);
        out.Add("\n");
        WriteStruct(out, message, "");
    }
    static void CollectOuterTypes(const Descriptor& message, std::set<const Descriptor*>& outerTypes) {
        for (int i = 0; i < message.field_count(); ++i) {
            const Descriptor* outer = nullptr;
            // A field has a message type, an enumeration type or neither, so at most one of these
            // lines sets `outer`. Top-level types leave it null: a forward declaration, or for
            // enumerations their place ahead of the structs, is enough.
            if (const auto* record = message.field(i)->message_type()) outer = record->containing_type();
            if (const auto* enumeration = message.field(i)->enum_type()) outer = enumeration->containing_type();
            if (!outer) continue;
            while (outer->containing_type()) outer = outer->containing_type();
            outerTypes.insert(outer);
        }
        // The nested structs are written inside this one, so what their fields need must stand
        // before it too.
        for (int i = 0; i < message.nested_type_count(); ++i) CollectOuterTypes(*message.nested_type(i), outerTypes);
    }

    void WriteStruct(Output& out, const Descriptor& message, const std::string& indent) {
        const std::string inner = indent + "    ";
        out.Add("{}{}struct {} final : Protocol::Record<{}> {{\n", CommentAbove(message, indent), indent,
                message.name(), message.name());
        // All nested structs are declared first, so that their fields can point to each other in
        // whatever order they are defined. Enumerations are written whole before them, because a
        // Field holds the value itself and its default names a member.
        for (int i = 0; i < message.nested_type_count(); ++i)
            out.Add("{}struct {};\n", inner, message.nested_type(i)->name());
        for (int i = 0; i < message.enum_type_count(); ++i)
            WriteEnumeration(out, *message.enum_type(i), message.enum_type(i)->name(), inner);
        for (int i = 0; i < message.nested_type_count(); ++i) WriteStruct(out, *message.nested_type(i), inner);
        for (int i = 0; i < message.field_count(); ++i) {
            const FieldDescriptor& field = *message.field(i);
            out.Add("{}{} {};{}\n", inner, MemberType(field), field.name(), CommentBeside(field));
        }
        // `int32 count` becomes `std::int32_t count{};`, and any other type is copied as it
        // stands. The braces are needed: objects are made with make_shared_for_overwrite, which
        // would leave a plain number unset. No field table lists these members.
        for (const std::string& local : TextOptions(message.options(), localOption)) {
            const auto space = local.find(' ');
            const std::string type = local.substr(0, space);
            out.Add("{}{} {}{{}};  ///< not part of the body\n", inner, type == "int32" ? "std::int32_t" : type,
                    local.substr(space + 1));
        }
        if (!TextOptions(message.options(), schemaDateOption).empty())
            out.Add(
                "{0}struct MessageOptions {{\n{0}    std::string_view client_common_protocol_tag, "
                "client_protocol_tag, client_protocol_date;\n{0}}};\n{0}static const MessageOptions Option;\n",
                inner);
        // Only declared here and defined by WriteTable; Protocol::Record hands it to Object, so
        // each struct must have one.
        out.Add("\n{}static const Protocol::RecordSchema Schema;\n{}}};\n", inner, indent);
    }

    void WriteTables(const FileDescriptor& file) {
        Output out;
        out.Add(
            "#include \"{}\"\n\n#include \"protocol/codec/Schema.h\"\n\n"
            "#pragma GCC diagnostic ignored \"-Winvalid-offsetof\"\n\n"
            "using enum Protocol::FieldKind;\nusing enum Protocol::FieldRule;\n\n",
            HeaderName(file));
        // A field may use an enumeration defined in another file. The declarations also give the
        // tables external linkage, which a const at namespace scope lacks without an earlier
        // extern.
        DeclareEnumerations(out);
        for (int i = 0; i < file.enum_type_count(); ++i) WriteMembers(out, *file.enum_type(i));
        for (int i = 0; i < file.message_type_count(); ++i) WriteTable(out, *file.message_type(i));
        out.Write(_context, Replace(HeaderName(file), ".h", ".cpp"));
    }

    /// The tables of those that are types of their own on the wire.
    void DeclareEnumerations(Output& out) const {
        for (const auto& [name, type] : _registry)
            if (type.isEnumeration) out.Add("extern const Protocol::EnumerationSchema {};\n", type.schema);
        out.Add("\n");
    }

    void WriteMembers(Output& out, const EnumDescriptor& type) const {
        std::vector<const EnumValueDescriptor*> values;
        for (int i = 0; i < type.value_count(); ++i) values.push_back(type.value(i));
        out.Add("std::string_view {}EnumDeclaration({}) {{\n    return\n",
                IsValueList(type) ? "" : Namespace(*type.file()) + "::", CppName(type));
        // The compiler joins these literals into one text, such as `A = 0, B = 5`. It keeps the
        // order of declaration, so it is written before the sort below.
        for (const auto* value : values)
            out.Add("        \"{} = {}{}\"\n", value->name(), value->number(), value == values.back() ? "" : ", ");
        out.Add("        ;\n}}\n\n");
        if (IsValueList(type)) return;

        // EnumerationSchema::Find searches by halves and returns the first hit. The stable sort
        // keeps aliases as declared: with A = 1 and then B = 1, the value 1 is found as A.
        std::ranges::stable_sort(values, {}, &EnumValueDescriptor::number);
        const std::string table = TableName(type);
        out.Add("static constexpr Protocol::EnumerationSchema::Member {}_Values[] = {{\n", table);
        for (const auto* value : values) out.Add("    {{\"{}\", {}}},\n", value->name(), value->number());
        out.Add("}};\nconstinit const Protocol::EnumerationSchema {0}{{{{\"{1}\", {2}, true}}, {0}_Values}};\n\n",
                table, RegisteredName(type), Key(type));
    }

    void WriteTable(Output& out, const Descriptor& message) const {
        // Must come before the return: a value list, too, needs the body of its EnumDeclaration.
        for (int i = 0; i < message.enum_type_count(); ++i) WriteMembers(out, *message.enum_type(i));
        if (IsValueList(message)) return;
        for (int i = 0; i < message.nested_type_count(); ++i) WriteTable(out, *message.nested_type(i));

        const std::string cppName = CppName(message);
        std::string fields = "{}";
        if (message.field_count() > 0) {
            std::vector<const FieldDescriptor*> byNumber;
            for (int i = 0; i < message.field_count(); ++i) byNumber.push_back(message.field(i));
            // RecordSchema promises its rows by field number, while the schema file may list them
            // in another order.
            std::ranges::sort(byNumber, {}, &FieldDescriptor::number);
            fields = Replace(cppName.substr(2), "::", "_") + "_Fields";
            out.Add("static constexpr Protocol::FieldSchema {}[] = {{\n", fields);
            for (const FieldDescriptor* field : byNumber) WriteField(out, *field, cppName);
            out.Add("}};\n");
        }
        out.Add(
            "constinit const Protocol::RecordSchema {0}::Schema{{{{\"{1}\", {2}, false}}, {3}, {4}, "
            "Protocol::Create<{0}>}};\n",
            cppName.substr(2), RegisteredName(message), Key(message), MessageId(message), fields);
        for (const std::string& date : TextOptions(message.options(), schemaDateOption))
            out.Add("constinit const {0}::MessageOptions {0}::Option{{\"{1}\", \"{2}\", \"{3}\"}};\n",
                    cppName.substr(2), Digest(SharedFiles()), Digest(_files), date);
        out.Add("\n");
    }

    static void WriteField(Output& out, const FieldDescriptor& field, const std::string& owner) {
        // FieldSchema casts this pointer according to the kind, so it must be a RecordAccess for
        // records and an EnumerationSchema for enumerations; the other kinds have none.
        std::string type = "nullptr";
        if (field.message_type())
            type = fmt::format("&Protocol::{}<{}>", field.is_repeated() ? "RecordList" : "SingleRecord",
                               CppName(*field.message_type()));
        if (field.enum_type()) type = "&" + TableName(*field.enum_type());
        // Field 3 as a string gives 3 << 3 | 2 = 26, field 1 as an int32 gives 8.
        // FieldSchema::Number shifts back by the same three bits.
        const auto tag = field.number() << 3 | WireTypeOf(field);
        out.Add("    {{{}, offsetof({}, {}), {}, {}, {}, \"{}\"}},\n", tag, owner, field.name(), Kind(field),
                !field.is_repeated() ? "Single"
                : field.is_packed()  ? "PackedList"
                                     : "List",
                type, field.name());
    }

    /// The definitions that the message families have in common: the files that others import.
    std::vector<const FileDescriptor*> SharedFiles() const {
        std::vector<const FileDescriptor*> shared;
        // The result keeps the order of _files, on which the digest depends. A file counts when at
        // least one file of this run imports it directly.
        for (const FileDescriptor* file : _files)
            if (std::ranges::any_of(_files, [&](const FileDescriptor* other) {
                    for (int i = 0; i < other->dependency_count(); ++i)
                        if (other->dependency(i) == file) return true;
                    return false;
                }))
                shared.push_back(file);
        return shared;
    }

    void WriteRegistry() {
        Output out;
        out.Add("#include \"protocol/codec/Registry.h\"\n\n");
        for (const FileDescriptor* file : _files) out.Add("#include \"{}\"\n", HeaderName(*file));
        out.Add("\n");
        DeclareEnumerations(out);
        out.Add("static constexpr const Protocol::Schema* byKey[] = {{\n");
        // The map is walked in the same order in which the constructor gave the keys, so the type
        // with key 7 lands at position 7.
        for (const auto& [name, type] : _registry) out.Add("    &{},\n", type.schema);
        out.Add("}};\nstatic constexpr const Protocol::RecordSchema* byId[] = {{\n");
        // The map sorts by id, as the binary search in FindMessage requires. Messages without an
        // id are left out, and of two with the same id the one met last stays.
        std::map<int, const Descriptor*> messages;
        for (const FileDescriptor* file : _files)
            for (int i = 0; i < file->message_type_count(); ++i)
                if (const int id = MessageId(*file->message_type(i)); id >= 0) messages[id] = file->message_type(i);
        for (const auto& [id, message] : messages) out.Add("    &{}::Schema,\n", CppName(*message));
        out.Add(
            "}};\nconstinit const std::span<const Protocol::Schema* const> Protocol::Registry = byKey;\n"
            "constinit const std::span<const Protocol::RecordSchema* const> Protocol::Messages = byId;\n");
        out.Write(_context, fmt::format("{}Registry.cpp", headerFolder));
    }

    const std::vector<const FileDescriptor*>& _files;
    compiler::GeneratorContext& _context;
    std::map<std::string, Registered> _registry;  ///< by lower-case name
    const EnumDescriptor* _messageIds = nullptr;
};

class Plugin : public compiler::CodeGenerator {
public:
    bool Generate(const FileDescriptor* file, const std::string& parameter, compiler::GeneratorContext* context,
                  std::string* error) const override {
        return GenerateAll({file}, parameter, context, error);
    }

    // All files of the request arrive here at once. The try block spans the whole body and stops
    // only SchemaError; returning false with a text in `error` is how a generator reports failure
    // to protoc.
    bool GenerateAll(const std::vector<const FileDescriptor*>& files, const std::string&,
                     compiler::GeneratorContext* context, std::string* error) const override try {
        Generator(files, *context).Write();
        return true;
    } catch (const SchemaError& problem) {
        *error = problem.text;
        return false;
    }
};

}  // namespace

int main(int argc, char* argv[]) {
    const Plugin plugin;
    // PluginMain reads the request of protoc from standard input, calls the plug-in and writes the
    // answer to standard output, so nothing else may print there.
    return compiler::PluginMain(argc, argv, &plugin);
}
