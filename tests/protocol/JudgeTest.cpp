/*
 * Compares the codec with the official protobuf library on generated messages. Judge loads the
 * schema files at run time and makes an empty message for a record type, and Filler fills it with
 * pseudo-random values through reflection. The test has the library serialize that message,
 * decodes the bytes with Protocol::Decode and demands that Protocol::Encode returns exactly the
 * same bytes. Random numbers start from a fixed seed, and a failure prints type and seed so that
 * it can be repeated. The schema path is relative, so the tests need the right working directory.
 */
#include <gmock/gmock.h>
#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <random>

#include "protocol/codec/Codec.h"
#include "protocol/codec/Registry.h"

namespace {

namespace pb = google::protobuf;

/// The official library, reading the same schema files.
class Judge : public pb::compiler::MultiFileErrorCollector {
public:
    Judge() : _importer(&_files, this) {
        // Both directories are mapped to the same empty prefix, and the one mapped first wins.
        // Imports that are not found among the schema files are looked up in the system headers.
        _files.MapPath("", "src/protocol/schema");
        _files.MapPath("", "/usr/include");
        for (const auto& file : std::filesystem::directory_iterator("src/protocol/schema"))
            _importer.Import(file.path().filename());
    }

    // Gives null for a type that the loaded files do not declare. The message must be destroyed
    // before this Judge, whose factory owns the prototype behind it.
    std::unique_ptr<pb::Message> Make(const Protocol::RecordSchema& schema) {
        std::string name(schema.name);
        // Replaces 15 characters and so keeps the dot: google.protobuf.DescriptorProto becomes
        // PublishedSchema.DescriptorProto. The library thus takes the type from the schema files
        // instead of its own.
        if (name.starts_with("google.protobuf.")) name.replace(0, 15, "PublishedSchema");
        const pb::Descriptor* type = _importer.pool()->FindMessageTypeByName(name);
        return type ? std::unique_ptr<pb::Message>(_messages.GetPrototype(type)->New()) : nullptr;
    }

private:
    void AddError(const std::string& file, int line, int, const std::string& message) override {
        // The library counts lines from 0.
        ADD_FAILURE() << file << ":" << line + 1 << ": " << message;
    }

    pb::compiler::DiskSourceTree _files;
    pb::compiler::Importer _importer;
    // Declared last and so destroyed first, because its messages refer to descriptors in the pool
    // of the importer. The importer in turn points to _files and goes before it.
    pb::DynamicMessageFactory _messages;
};

class Filler {
public:
    explicit Filler(unsigned seed) : _random(seed) {}

    void Fill(pb::Message& message, int depth = 0) {
        const pb::Reflection& reflection = *message.GetReflection();
        for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
            const pb::FieldDescriptor& field = *message.GetDescriptor()->field(i);
            const bool record = field.cpp_type() == pb::FieldDescriptor::CPPTYPE_MESSAGE;
            // Types may contain themselves, so records end four levels below the outermost
            // message. Without this limit the recursion would depend on luck alone.
            if (record && depth > 3) continue;
            // A list gets 0 to 3 elements, and a single field is left out half of the time, which
            // also covers absence.
            for (int count = Below(field.is_repeated() ? 4 : 2); count > 0; --count)
                FillOne(message, reflection, field, depth);
        }
        // Fields of a later schema, one of each wire type.
        pb::UnknownFieldSet& unknown = *reflection.MutableUnknownFields(&message);
        // Five of the eight draws add an unknown field and three add none. The group contains
        // another group, so the reader has to match the ends of both.
        switch (Below(8)) {
            case 0:
                unknown.AddVarint(1000, Integer());
                break;
            case 1:
                unknown.AddFixed32(1001, static_cast<std::uint32_t>(Integer()));
                break;
            case 2:
                unknown.AddFixed64(1002, Integer());
                break;
            case 3:
                unknown.AddLengthDelimited(1003, Text());
                break;
            case 4:
                unknown.AddGroup(1004)->AddGroup(1)->AddVarint(2, Integer());
                break;
            default:
                break;
        }
    }

private:
    void FillOne(pb::Message& message, const pb::Reflection& reflection, const pb::FieldDescriptor& field, int depth) {
        // Takes the pair of reflection methods for one type and picks by the field. The value is
        // passed on with its own type, so callers cast it to the one that the methods take.
        const auto put = [&](auto set, auto add, auto value) {
            field.is_repeated() ? (reflection.*add)(&message, &field, value)
                                : (reflection.*set)(&message, &field, value);
        };
        using R = pb::Reflection;
        switch (field.cpp_type()) {
            case pb::FieldDescriptor::CPPTYPE_INT32:
                put(&R::SetInt32, &R::AddInt32, static_cast<std::int32_t>(Integer()));
                break;
            case pb::FieldDescriptor::CPPTYPE_INT64:
                put(&R::SetInt64, &R::AddInt64, static_cast<std::int64_t>(Integer()));
                break;
            case pb::FieldDescriptor::CPPTYPE_UINT32:
                put(&R::SetUInt32, &R::AddUInt32, static_cast<std::uint32_t>(Integer()));
                break;
            case pb::FieldDescriptor::CPPTYPE_UINT64:
                put(&R::SetUInt64, &R::AddUInt64, Integer());
                break;
            case pb::FieldDescriptor::CPPTYPE_FLOAT:
                // Eighths have an exact binary form, such as 999 / 8 = 124.875, so no rounding
                // gets in the way.
                put(&R::SetFloat, &R::AddFloat, static_cast<float>(Below(1000)) / 8);
                break;
            case pb::FieldDescriptor::CPPTYPE_DOUBLE:
                put(&R::SetDouble, &R::AddDouble, Below(1000) / 8.0);
                break;
            case pb::FieldDescriptor::CPPTYPE_BOOL:
                put(&R::SetBool, &R::AddBool, Below(2) == 1);
                break;
            case pb::FieldDescriptor::CPPTYPE_ENUM:
                // Drawn by position among the declared values, because their numbers may have gaps
                // and Decode refuses a number that is not declared.
                reflection.SetEnum(&message, &field, field.enum_type()->value(Below(field.enum_type()->value_count())));
                break;
            case pb::FieldDescriptor::CPPTYPE_STRING:
                field.is_repeated() ? reflection.AddString(&message, &field, Text())
                                    : reflection.SetString(&message, &field, Text());
                break;
            case pb::FieldDescriptor::CPPTYPE_MESSAGE:
                Fill(field.is_repeated() ? *reflection.AddMessage(&message, &field)
                                         : *reflection.MutableMessage(&message, &field),
                     depth + 1);
                break;
        }
    }

    // The limit must be at least 1, as it is the divisor.
    int Below(int limit) { return static_cast<int>(_random() % static_cast<unsigned>(limit)); }
    /// All lengths of varints, small and negative numbers.
    std::uint64_t Integer() {
        // Shifting by 0 to 63 bits spreads the values over all magnitudes, where plain random
        // numbers would nearly all be long. One in four is then negated in two's complement: 5
        // becomes -5 once it is read as signed.
        const std::uint64_t value = _random() >> Below(64);
        return Below(4) == 0 ? ~value + 1 : value;
    }
    std::string Text() {
        // Lengths reach 299, and those above 127 need a length prefix of two bytes.
        return std::string(static_cast<std::size_t>(Below(3) == 0 ? Below(300) : Below(12)),
                           static_cast<char>('a' + Below(26)));
    }

    std::mt19937_64 _random;
};

TEST(Judge, AgreesOnTheBytesOfEveryType) {
    Judge judge;
    int types = 0;
    for (const Protocol::Schema* schema : Protocol::Registry) {
        if (schema->isEnumeration) continue;
        ++types;
        // The cast is valid only because enumerations were skipped above.
        const auto& type = static_cast<const Protocol::RecordSchema&>(*schema);
        const auto theirs = judge.Make(type);
        ASSERT_TRUE(theirs) << type.name;
        for (unsigned seed = 0; seed < 20; ++seed) {
            // One message serves all seeds, so it is emptied first, and a new Filler starts the
            // sequence again.
            theirs->Clear();
            Filler(seed).Fill(*theirs);
            const std::string bytes = theirs->SerializeAsString();
            const auto ours = Protocol::Decode(type, bytes);
            ASSERT_EQ(Protocol::Encode(*ours), bytes) << type.name << " with seed " << seed << ":\n"
                                                      << theirs->DebugString();
        }
    }
    // Guards against a registry that lost entries, for which the loop would pass with less work.
    // With the 964 entries that the registry test expects, 9 are enumerations.
    EXPECT_EQ(types, 955);
}

}  // namespace
