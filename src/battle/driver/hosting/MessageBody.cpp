/*
 * Turns a message into an MS-NRBF body and back. The ClassOf tables list each class with its
 * members, and both directions walk them, so names, order and types cannot drift apart. Writer
 * puts the root and its nested objects down in place and queues the arrays behind them. Reader
 * checks the stream against the descriptions that Writer would produce and fills a message whose
 * payload already holds the right kind of record. Whatever does not fit throws MessageBodyError
 * and can leave the message half filled.
 */
#include "battle/driver/hosting/MessageBody.h"

#include <cstring>
#include <deque>
#include <functional>
#include <map>
#include <tuple>
#include <type_traits>

namespace BattleRunnerModule {

namespace Nrbf {
namespace {

// The format's own numbers.
enum class RecordType : std::uint8_t {
    SerializedStreamHeader = 0,
    ClassWithId = 1,
    ClassWithMembersAndTypes = 5,
    BinaryObjectString = 6,
    MemberReference = 9,
    ObjectNull = 10,
    MessageEnd = 11,
    BinaryLibrary = 12,
    ArraySinglePrimitive = 15,
    ArraySingleObject = 16,
};
// One byte wide, like the other enums here, because Put and Take copy exactly the size of the
// value.
enum class BinaryType : std::uint8_t {
    Primitive = 0,
    String = 1,
    Object = 2,
    Class = 4,
    ObjectArray = 5,
    PrimitiveArray = 7
};
enum class PrimitiveType : std::uint8_t { Boolean = 1, Byte = 2, Int16 = 7, Int32 = 8, Single = 11 };

constexpr std::int32_t RootId = 1;
// Object ids are counted on from here, so the first nested object, the header, gets 3.
constexpr std::int32_t LibraryId = 2;
constexpr std::string_view LibraryName = "BattleRunnerModule, Version=1.0.0.0";

// Value is deduced from the field, and TypeOf derives the type in the stream from it. Changing the
// C++ type of a field therefore changes the format.
template <class Record, class Value>
struct Member {
    std::string_view name;
    Value Record::*field;
};
template <class Record, class Value>
Member(std::string_view, Value Record::*) -> Member<Record, Value>;

/// A member whose string holds bytes and no text.
template <class Record>
struct Bytes {
    std::string_view name;
    std::string Record::*field;
};
template <class Record>
Bytes(std::string_view, std::string Record::*) -> Bytes<Record>;

// The order of the members is their order in the stream.
template <class... Members>
struct Class {
    constexpr Class(std::string_view name, Members... members) : name(name), members(members...) {}

    void ForEachMember(auto visit) const {
        // The fold over the comma operator visits the members strictly from left to right.
        std::apply([&](const auto&... member) { (visit(member), ...); }, members);
    }

    std::string_view name;
    std::tuple<Members...> members;
};

using Message = BattleServerMessage;
using Header = Message::HeaderInfo;
using Input = ExecuteBundleInput;
using Output = ExecuteBundleOutput;

// The classes of the link, for writing and reading alike.
template <class Record>
constexpr auto ClassOf = nullptr;
// Names, order and types are compared byte for byte by Reader, so a change in one of these tables
// has to reach both ends of the link at once.
template <>
constexpr Class ClassOf<Message>{"BattleRunnerModule.BattleServerMessage", Member{"Header", &Message::Header},
                                 Member{"data", &Message::data}};
template <>
constexpr Class ClassOf<Header>{"BattleRunnerModule.BattleServerMessage+HeaderInfo",
                                Member{"Size", &Header::Size},
                                Member{"MessageId", &Header::MessageId},
                                Member{"_serverType", &Header::_serverType},
                                Member{"_serverId", &Header::_serverId},
                                Member{"_reserveBytes", &Header::_reserveBytes}};
template <>
constexpr Class ClassOf<MessageAck>{"BattleRunnerModule.MessageAck", Member{"ResultCode", &MessageAck::ResultCode}};
template <>
constexpr Class ClassOf<RegisterDevice>{"BattleRunnerModule.RegisterDevice",
                                        Member{"IPAddressInfo", &RegisterDevice::IPAddressInfo},
                                        Member{"DeviceInfo", &RegisterDevice::DeviceInfo},
                                        Member{"OSInfo", &RegisterDevice::OSInfo},
                                        Member{"DeviceTag", &RegisterDevice::DeviceTag},
                                        Member{"RegisterID", &RegisterDevice::RegisterID}};
// Bytes and Member both stand for a std::string, but the first travels as a byte array after the
// root and the second as text in place. Swapping them breaks the format though the code still
// compiles.
template <>
constexpr Class ClassOf<Input>{"BattleRunnerModule.ExecuteBundleInput",
                               Bytes{"allArmy", &Input::allArmy},
                               Bytes{"allUserInput", &Input::allUserInput},
                               Member{"stageId", &Input::stageId},
                               Member{"point", &Input::point},
                               Bytes{"navMeshData", &Input::navMeshData},
                               Member{"maxFleets", &Input::maxFleets},
                               Member{"formationData", &Input::formationData},
                               Member{"battleName", &Input::battleName},
                               Member{"isPVE", &Input::isPVE}};
// The quoted names travel letter by letter, so they have to stay as they are even if a field is
// renamed.
template <>
constexpr Class ClassOf<Output>{"BattleRunnerModule.ExecuteBundleOutput",
                                Member{"logAllText", &Output::logAllText},
                                Bytes{"allArmy", &Output::allArmy},
                                Bytes{"allUserInput", &Output::allUserInput},
                                Bytes{"output", &Output::output},
                                Member{"battleResult", &Output::battleResult},
                                Member{"elaspedTime", &Output::elaspedTime},
                                Member{"battleName", &Output::battleName},
                                Member{"isPVE", &Output::isPVE}};
template <>
constexpr Class ClassOf<TableFile>{"BattleRunnerModule.TableFile", Member{"filename", &TableFile::filename},
                                   Member{"content", &TableFile::content}};
template <>
constexpr Class ClassOf<TableSettingSync>{"BattleRunnerModule.TableSettingSync",
                                          Member{"tableFiles", &TableSettingSync::tableFiles}};

// Takes in bool and the enums of the format, which are copied like any other number.
template <class T>
concept Number = std::is_arithmetic_v<T> || std::is_enum_v<T>;
// True for a type with a ClassOf table of its own; the general ClassOf is a nullptr and has no
// name.
template <class T>
concept Listed = requires {
    ClassOf<T>.name;
};

// Copies the bytes as they lie in memory, which gives the little-endian order of the format on a
// little-endian machine.
void Put(std::string& bytes, Number auto number) {
    bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
}

/// Behind its length, in groups of seven bits.
void Put(std::string& bytes, std::string_view text) {
    // Low groups go first, and the high bit says that another follows: a length of 300 becomes
    // 0xAC 0x02, while one below 128 takes a single byte.
    std::size_t length = text.size();
    for (; length >= 0x80; length >>= 7) bytes += char(length | 0x80);
    bytes += char(length);
    bytes += text;
}

// The static type of an argument sets its width in the stream. Counts are therefore cast to
// std::int32_t first, as a std::size_t may come out wider.
template <class... Values>
std::string Join(const Values&... values) {
    std::string bytes;
    (Put(bytes, values), ...);
    return bytes;
}

/// How the format names the type of a member: a kind, and what that kind needs besides.
struct MemberType {
    BinaryType kind;
    // Stays empty for String, Object and ObjectArray.
    std::string details = {};
};

template <class Record>
MemberType TypeOf(Bytes<Record>) {
    return {BinaryType::PrimitiveArray, Join(PrimitiveType::Byte)};
}

template <class Record, class Value>
MemberType TypeOf(Member<Record, Value>) {
    if constexpr (std::is_same_v<Value, bool>) return {BinaryType::Primitive, Join(PrimitiveType::Boolean)};
    if constexpr (std::is_same_v<Value, std::int16_t>) return {BinaryType::Primitive, Join(PrimitiveType::Int16)};
    if constexpr (std::is_same_v<Value, std::int32_t>) return {BinaryType::Primitive, Join(PrimitiveType::Int32)};
    if constexpr (std::is_same_v<Value, float>) return {BinaryType::Primitive, Join(PrimitiveType::Single)};
    if constexpr (std::is_same_v<Value, std::string>) return {BinaryType::String};
    if constexpr (std::is_same_v<Value, std::vector<TableFile>>) return {BinaryType::ObjectArray};
    // A nested record is declared by its class name and library, its members being described where
    // the object itself stands.
    if constexpr (Listed<Value>) return {BinaryType::Class, Join(ClassOf<Value>.name, LibraryId)};
    // Reached by the payload variant, whose record differs from message to message. Declared as a
    // plain object, it leaves the description of the message the same for every id.
    return {BinaryType::Object};
}

/// What a stream says of a class, with its first object: the names and types of its members.
template <Listed Record>
std::string Describe() {
    // The format wants all names, then all kinds, then all details, so they are gathered apart. A
    // kind takes one byte, which makes the size of kinds the number of members. MessageAck gives
    // its name, 1, "ResultCode", kind 0, detail 8 and library id 2.
    std::string names, kinds, details;
    ClassOf<Record>.ForEachMember([&](const auto& member) {
        const MemberType type = TypeOf(member);
        Put(names, member.name);
        Put(kinds, type.kind);
        details += type.details;
    });
    return Join(ClassOf<Record>.name, std::int32_t(kinds.size())) + names + kinds + details + Join(LibraryId);
}

// The same bytes for every message, so Reader can compare them in one go. The library is declared
// here, before the first class refers to it.
std::string StreamHead() {
    constexpr std::int32_t noHeaders = -1, major = 1, minor = 0;
    return Join(RecordType::SerializedStreamHeader, RootId, noHeaders, major, minor, RecordType::BinaryLibrary,
                LibraryId, LibraryName);
}

/// Objects and texts stand where they belong; arrays may not, so they follow the root and are referred to.
class Writer {
public:
    explicit Writer(std::string& bytes) : _bytes(bytes) {}

    // Replaces what the string held. The queued arrays refer to strings and lists inside the
    // message, so it must stay alive and unchanged until the loop is done.
    void WriteStream(const Message& message) {
        _bytes.clear();
        _bytes += StreamHead();
        WriteObject(message, RootId);
        // An entry is removed only after it has run. It may queue further arrays meanwhile, since
        // push_back on a deque leaves references to its elements valid.
        for (; !_arrays.empty(); _arrays.pop_front()) _arrays.front()();
        Put(_bytes, RecordType::MessageEnd);
    }

private:
    template <Listed Record>
    void WriteObject(const Record& record, std::int32_t id) {
        // The first object of a class brings the description, and later ones name that object's id
        // instead. In a TableSettingSync with two files, the header is 3, the record 4, the array
        // 5, the first file 6 and its texts 7 and 8; the second file is then ClassWithId, 9, 6.
        const auto [first, isNew] = _firstOfClass.emplace(ClassOf<Record>.name, id);
        _bytes += isNew ? Join(RecordType::ClassWithMembersAndTypes, id) + Describe<Record>()
                        : Join(RecordType::ClassWithId, id, first->second);
        ClassOf<Record>.ForEachMember([&](const auto& member) { WriteMember(member, record.*member.field); });
    }

    void WriteMember(const auto&, const auto& value) { Write(value); }
    // Preferred over the general overload for Bytes members, which would otherwise be written as
    // text.
    template <class Record>
    void WriteMember(const Bytes<Record>&, const std::string& bytes) {
        WriteLater(RecordType::ArraySinglePrimitive, bytes.size(), [this, &bytes] {
            Put(_bytes, PrimitiveType::Byte);
            _bytes += bytes;
        });
    }

    void Write(Number auto number) { Put(_bytes, number); }
    // An empty text is written with length 0 and not as null. It uses up an id, although nothing
    // refers to it.
    void Write(const std::string& text) { _bytes += Join(RecordType::BinaryObjectString, ++_lastId, text); }
    void Write(const Listed auto& record) { WriteObject(record, ++_lastId); }
    void Write(std::monostate) { Put(_bytes, RecordType::ObjectNull); }
    template <class... Records>
    void Write(const std::variant<Records...>& payload) {
        std::visit([this](const auto& record) { this->Write(record); }, payload);
    }
    void Write(const std::vector<TableFile>& files) {
        WriteLater(RecordType::ArraySingleObject, files.size(), [this, &files] {
            for (const TableFile& file : files) Write(file);
        });
    }

    // Leaves a reference in place and queues the array itself. The id is taken now, so that
    // reference and array agree whatever ids are handed out in between.
    void WriteLater(RecordType array, std::size_t length, std::function<void()> writeElements) {
        const std::int32_t id = ++_lastId;
        _bytes += Join(RecordType::MemberReference, id);
        _arrays.push_back([=, this] {
            _bytes += Join(array, id, std::int32_t(length));
            writeElements();
        });
    }

    std::string& _bytes;
    std::int32_t _lastId = LibraryId;
    std::map<std::string_view, std::int32_t> _firstOfClass;
    std::deque<std::function<void()>> _arrays;
};

/// Follows the classes that are expected and never those that the stream names, so depth and memory are bounded.
class Reader {
public:
    explicit Reader(std::string_view bytes) : _rest(bytes) {}

    // Arrays are matched by id and may come in any order, but each awaited one has to come before
    // the end mark.
    void ReadStream(Message& message) {
        Expect(StreamHead(), "it does not begin like a stream of this link");
        Read(message);
        while (!_arrays.empty()) {
            const auto type = Take<RecordType>();
            // Taking the entry out makes a second array with the same id fail. The extracted node
            // also keeps the callback alive while it runs.
            const auto array = _arrays.extract(Take<std::int32_t>());
            if (!array || array.mapped().type != type) throw MessageBodyError("an array belongs to no member");
            // A false length does no harm by itself: bytes are checked against what is left, and a
            // list grows by one element at a time until the input runs out.
            array.mapped().readElements(Take<std::uint32_t>());
        }
        Expect(Join(RecordType::MessageEnd), "its end is missing");
        if (!_rest.empty()) throw MessageBodyError("it goes on after its end");
    }

private:
    struct AwaitedArray {
        RecordType type;
        std::function<void(std::size_t length)> readElements;
    };

    template <Listed Record>
    void Read(Record& record) {
        const std::string complaint = "an object is no " + std::string(ClassOf<Record>.name);
        const auto type = Take<RecordType>();
        const auto id = Take<std::int32_t>();
        // A first object must carry exactly the description that Describe builds; its id is noted
        // so that later objects can refer to it.
        if (type == RecordType::ClassWithMembersAndTypes) {
            Expect(Describe<Record>(), complaint);
            _classOfObject[id] = ClassOf<Record>.name;
        } else if (type != RecordType::ClassWithId || _classOfObject[Take<std::int32_t>()] != ClassOf<Record>.name) {
            throw MessageBodyError(complaint);
        }
        ClassOf<Record>.ForEachMember([&](const auto& member) { ReadMember(member, record.*member.field); });
    }

    void ReadMember(const auto&, auto& value) { Read(value); }
    template <class Record>
    void ReadMember(const Bytes<Record>&, std::string& bytes) {
        // The field is filled when its array arrives, so it must not move in memory until then.
        ReadLater(RecordType::ArraySinglePrimitive, [this, &bytes](std::size_t length) {
            Expect(Join(PrimitiveType::Byte), "an array holds no bytes");
            bytes = Take(length);
        });
    }

    template <Number T>
    void Read(T& number) {
        number = Take<T>();
    }
    // Any byte but 0 counts as true. Copying the byte straight into a bool would be undefined for
    // values above 1.
    void Read(bool& flag) { flag = Take<std::uint8_t>() != 0; }
    // A null leaves the text as it was, which is empty in a fresh record.
    void Read(std::string& text) {
        if (TakeNull()) return;
        Expect(Join(RecordType::BinaryObjectString), "a text is missing");
        // The id of the text is skipped, as references to texts are not accepted.
        Take<std::int32_t>();
        text = Take(TakeTextLength());
    }
    // Reached when the message was handed in without a record but the stream holds one.
    void Read(std::monostate&) { throw MessageBodyError("it carries a record where none belongs"); }
    // Decodes into the alternative that the payload already holds. A null is accepted whatever the
    // id, so a message may come back without its record and Data() may answer null.
    void Read(Message::Payload& payload) {
        if (TakeNull())
            payload = {};
        else
            std::visit([this](auto& record) { Read(record); }, payload);
    }
    // Elements move when the list grows. That is allowed because a TableFile holds just texts,
    // which are read at once; a Bytes member in it would leave its callback with a dangling
    // reference.
    void Read(std::vector<TableFile>& files) {
        ReadLater(RecordType::ArraySingleObject, [this, &files](std::size_t length) {
            while (files.size() < length) Read(files.emplace_back());
        });
    }

    // A null array leaves the field untouched and awaits nothing.
    void ReadLater(RecordType array, std::function<void(std::size_t)> readElements) {
        if (TakeNull()) return;
        Expect(Join(RecordType::MemberReference), "an array is missing");
        if (!_arrays.emplace(Take<std::int32_t>(), AwaitedArray{array, std::move(readElements)}).second)
            throw MessageBodyError("two members share an array");
    }

    // The one place that checks the remaining length; the typed Take relies on it too. The answer
    // is a view into the body, so the body must outlive the reader.
    std::string_view Take(std::size_t length) {
        if (length > _rest.size()) throw MessageBodyError("it ends too early");
        const std::string_view taken = _rest.substr(0, length);
        _rest.remove_prefix(length);
        return taken;
    }
    template <Number T>
    T Take() {
        T number;
        // Copied, as a number can stand at any offset and need not be aligned.
        std::memcpy(&number, Take(sizeof number).data(), sizeof number);
        return number;
    }
    std::size_t TakeTextLength() {
        std::size_t length = 0;
        // Five groups are the limit. 0xAC 0x02 gives 0x2C + (2 << 7) = 44 + 256 = 300.
        for (int shift = 0; shift < 35; shift += 7) {
            const auto group = Take<std::uint8_t>();
            length |= std::size_t(group & 0x7F) << shift;
            if (group < 0x80) return length;
        }
        throw MessageBodyError("the length of a text has no end");
    }
    // To be asked only where a record begins; a plain number can start with the same byte.
    bool TakeNull() {
        const bool isNull = _rest.starts_with(char(RecordType::ObjectNull));
        if (isNull) _rest.remove_prefix(1);
        return isNull;
    }
    // Steps over the bytes when they match, so a caller goes on right behind them.
    void Expect(std::string_view bytes, const std::string& complaint) {
        if (!_rest.starts_with(bytes)) throw MessageBodyError(complaint);
        _rest.remove_prefix(bytes.size());
    }

    std::string_view _rest;
    // Holds the ids of objects that came with a description, by which later objects name their
    // class.
    std::map<std::int32_t, std::string_view> _classOfObject;
    std::map<std::int32_t, AwaitedArray> _arrays;
};

}  // namespace
}  // namespace Nrbf

void WriteMessageBody(const BattleServerMessage& message, std::string& body) {
    Nrbf::Writer(body).WriteStream(message);
}

// The caller picks the payload's alternative beforehand and should discard the message if this
// throws.
void ReadMessageBody(std::string_view body, BattleServerMessage& message) {
    Nrbf::Reader(body).ReadStream(message);
}

}  // namespace BattleRunnerModule
