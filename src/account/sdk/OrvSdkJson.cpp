/*
 * Turns JSON texts into records and back, with one list of fields per record that serves both
 * ways. FromJson parses the text, then Read descends by the type of what it has to fill; for a
 * record, VisitFields names the fields and Read looks for a key for each. ToJson runs the other
 * way: Written builds the JSON over the same lists and Dump makes the text. Event parameters and
 * lists of numbers go to Dump without a list of fields. A value that can't be read gives up the
 * whole record, and nothing is kept between calls.
 */
#include "account/sdk/OrvSdkJson.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/text/ParseInteger.h"
#include "core/types/TypeName.h"

namespace OrvSdk {
namespace {

using Json = nlohmann::ordered_json;

// Matches the record and its const form but nothing that merely converts to it, so one list takes
// both a record being filled and one being written. A field left out of its list is passed over
// both ways without an error, so a new field of a record needs a line in its list too.
template <class T, class Record>
concept Is = std::same_as<std::remove_const_t<T>, Record>;

// The fields of each record, for a visitor that takes a name and the field.

void VisitFields(Is<ORVAccountSession> auto& session, const auto& visit) {
    visit("isValid", session.isValid);
    visit("accessKey", session.accessKey);
    visit("ORVId", session.ORVId);
    visit("loginType", session.loginType);
    visit("thirdPlatformAccessKey", session.thirdPlatformAccessKey);
    visit("thirdPlatformId", session.thirdPlatformId);
    visit("isHasBind", session.isHasBind);
    visit("timeToVerify", session.timeToVerify);
    visit("extra", session.extra);
}

void VisitFields(Is<ORVThirdPartyAuthorizationProfile> auto& profile, const auto& visit) {
    visit("platform", profile.platform);
    visit("token", profile.token);
    visit("orvId", profile.orvId);
}

void VisitFields(Is<MaintainState> auto& state, const auto& visit) {
    visit("state", state.state);
    visit("startAt", state.startAt);
    visit("endAt", state.endAt);
}

void VisitFields(Is<MaintainInfo> auto& info, const auto& visit) {
    // A group in spite of its name; the flag is the text state inside it.
    visit("isMaintain", info.isMaintain);
    visit("maintainItemNum", info.maintainItemNum);
    visit("googleUrl", info.googleUrl);
    visit("appleUrl", info.appleUrl);
    // Stays one text here. WhiteList() splits it when asked, and what it caches is no field.
    visit("whiteIdList", info.whiteIdList);
}

void VisitFields(Is<VersionInfo> auto& info, const auto& visit) {
    visit("version", info.version);
    visit("forceVersion", info.forceVersion);
    visit("verified", info.verified);
    visit("addictedTips", info.addictedTips);
    visit("showLoginPop", info.showLoginPop);
    visit("startTime", info.startTime);
    visit("endTime", info.endTime);
    visit("maintenanceKingdomID", info.maintenanceKingdomID);
    visit("maintenanceAwardNum", info.maintenanceAwardNum);
}

void VisitFields(Is<PageUrl> auto& pages, const auto& visit) {
    visit("eventStr", pages.eventStr);
    visit("projectGuide", pages.projectGuide);
    visit("suggestion", pages.suggestion);
}

void VisitFields(Is<LoginServerInfo> auto& server, const auto& visit) {
    visit("host", server.host);
    visit("port", server.port);
}

void VisitFields(Is<MessageContent> auto& content, const auto& visit) {
    visit("maintain", content.maintain);
    visit("update", content.update);
    visit("forceUpdate", content.forceUpdate);
    visit("loginTips", content.loginTips);
}

void VisitFields(Is<Message> auto& message, const auto& visit) {
    visit("content", message.content);
}

void VisitFields(Is<CustomConfig> auto& config, const auto& visit) {
    visit("Update", config.Update);
    visit("LoginBox", config.LoginBox);
    visit("PageLink", config.PageLink);
    visit("LoginServer", config.LoginServer);
    visit("Messages", config.Messages);
    visit("GooglePlayRateFlag", config.GooglePlayRateFlag);
}

void VisitFields(Is<ORVAppConfig> auto& config, const auto& visit) {
    visit("id", config.id);
    visit("updateAt", config.updateAt);
    // May arrive as a text or as a group, because TextOf turns a group into its JSON:
    // {"rawString":{"LoginBox":{"version":"2"}}} leaves {"LoginBox":{"version":"2"}} here, which
    // CustomConfig() parses in a second pass.
    visit("rawString", config.rawString);
    visit("metaData", config.metaData);
    visit("source", config.source);
    visit("serverTimestamp", config.serverTimestamp);
    visit("clientIp", config.clientIp);
    visit("protocolNumber", config.protocolNumber);
    visit("node", config.node);
}

void VisitFields(Is<ORVUserBindingProfile> auto& profile, const auto& visit) {
    visit("displayName", profile.displayName);
    visit("key", profile.key);
    visit("type", profile.type);
    visit("hasBound", profile.hasBound);
}

void VisitFields(Is<ORVUserProfile> auto& profile, const auto& visit) {
    visit("orvId", profile.orvId);
    visit("loginType", profile.loginType);
    visit("realNameVerificationState", profile.realNameVerificationState);
    visit("bindingProfiles", profile.bindingProfiles);
}

void VisitFields(Is<ORVRealNameVerification> auto& verification, const auto& visit) {
    visit("realNameVerificationState", verification.realNameVerificationState);
    visit("isMinor", verification.isMinor);
}

void VisitFields(Is<TranslateResult> auto& result, const auto& visit) {
    visit("key", result.key);
    visit("sourceLanguage", result.sourceLanguage);
    visit("sourceString", result.sourceString);
    visit("targetLanguage", result.targetLanguage);
    visit("translatedString", result.translatedString);
    visit("reason", result.reason);
}

void VisitFields(Is<ORVAgreement> auto& agreement, const auto& visit) {
    visit("id", agreement.id);
    visit("innerVersion", agreement.innerVersion);
    visit("localizedName", agreement.localizedName);
    visit("title", agreement.title);
    visit("type", agreement.type);
    visit("url", agreement.url);
    visit("version", agreement.version);
}

void VisitFields(Is<ORVAgreementSigningFile> auto& file, const auto& visit) {
    visit("localizedAction", file.localizedAction);
    visit("localizedCaption", file.localizedCaption);
    visit("localizedTitle", file.localizedTitle);
    visit("agreements", file.agreements);
}

void VisitFields(Is<ORVAssignedAgreements> auto& assigned, const auto& visit) {
    visit("agreements", assigned.agreements);
}

void VisitFields(Is<BindFailedReason> auto& failure, const auto& visit) {
    visit("code", failure.code);
    visit("suggestion", failure.suggestion);
    visit("underlyingError", failure.underlyingError);
    visit("message", failure.message);
    visit("orvId", failure.orvId);
    visit("reason", failure.reason);
}

void VisitFields(Is<CheckAccountResult> auto& result, const auto& visit) {
    visit("type", result.type);
    visit("isBound", result.isBound);
}

// Changes A to Z alone, whatever the locale; the bytes of other letters pass unchanged.
char LowerCase(char letter) {
    return letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter;
}
bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, LowerCase, LowerCase);
}

/// Services write numbers and flags as texts and the other way round.
std::string TextOf(const Json& json) {
    // A text loses its quotes and anything else becomes its JSON form, so "5" and 5 both give 5.
    return json.is_string() ? json.get<std::string>() : json.dump();
}

void Read(const Json& json, bool& value) {
    // Numbers are tested first because ParseBoolean knows only the two words: 1 is true and 0 is
    // false, while the text "1" throws.
    value = json.is_number() ? json.get<double>() != 0 : ParseBoolean(TextOf(json));
}
template <class T>
requires(std::integral<T> || std::is_enum_v<T>) void Read(const Json& json, T& value) {
    // The width of the field sets the range: serverTimestamp is parsed with 64 bits, while an id
    // of 2147483648 throws instead of wrapping.
    const auto number =
        Core::ParseInteger<std::conditional_t<sizeof(T) == 8, std::int64_t, std::int32_t>>(TextOf(json));
    if (!number) throw std::runtime_error("a number is none or too large");
    // An enum takes the number unchecked, so a value without a name gets through and whoever uses
    // it must expect one.
    value = T(*number);
}
void Read(const Json& json, std::string& value) {
    value = TextOf(json);
}
// Declared ahead because the templates for optionals and lists call it for records, and lookup by
// argument type doesn't reach into this unnamed namespace. The constraint also admits std::string
// and the containers, but their own overloads fit more closely and win.
template <class Record>
requires std::is_class_v<Record>
void Read(const Json& json, Record& record);
template <class T>
void Read(const Json& json, std::optional<T>& value) {
    // Reached from a record only for a key that is there and not null, so an empty optional stands
    // for both a missing key and a null.
    Read(json, value.emplace());
}
template <class T>
void Read(const Json& json, std::vector<T>& values) {
    if (!json.is_array()) throw std::runtime_error("a list is none");
    // Nulls aren't skipped here as they are in groups: a null in a list of records throws.
    for (const Json& element : json) Read(element, values.emplace_back());
}
template <class Value, class Compare>
void Read(const Json& json, std::map<std::string, Value, Compare>& values) {
    if (!json.is_object()) throw std::runtime_error("a group is none");
    // Keys are kept as written, with no field name to compare them with, so "Email" and "email"
    // become two entries.
    for (const auto& [key, value] : json.items())
        if (!value.is_null()) Read(value, values[key]);
}
template <class Record>
requires std::is_class_v<Record>
void Read(const Json& json, Record& record) {
    if (!json.is_object()) throw std::runtime_error("a group is none");
    VisitFields(record, [&](std::string_view name, auto& field) {
        // The first match in the order of the text wins, and a null doesn't count as one:
        // {"orvid":null,"ORVID":"7"} gives orvId "7". The return leaves only the visitor, so the
        // next field still gets its turn.
        for (const auto& [key, value] : json.items())
            if (!value.is_null() && EqualsIgnoringCase(key, name)) return Read(value, field);
    });
}

// Tells records from other classes. The plain Written takes any type, so the one for records needs
// this constraint to win; std::string has no list of fields and stays with the plain one.
template <class Record>
concept HasFields = requires(const Record& record) {
    VisitFields(record, [](std::string_view, const auto&) {});
};

template <class T>
Json Written(const T& value) {
    return value;
}
template <HasFields Record>
Json Written(const Record& record);
template <class T>
Json Written(const std::optional<T>& value) {
    // The key stays in the text with null, which reads back as an empty optional.
    return value ? Written(*value) : Json();
}
template <class T>
Json Written(const std::vector<T>& values) {
    // A fresh Json is null, so it has to start as an array for an empty list to give [].
    Json json = Json::array();
    for (const T& value : values) json.push_back(Written(value));
    return json;
}
template <HasFields Record>
Json Written(const Record& record) {
    Json json = Json::object();
    // Keys get the exact spelling of the list and its order, since ordered_json keeps the order of
    // insertion.
    VisitFields(record, [&](const char* name, const auto& field) { json[name] = Written(field); });
    return json;
}

/// Texts of the player may hold broken characters.
std::string Dump(const Json& json) {
    // -1 writes everything on one line, false leaves letters outside ASCII as they are, and
    // replace puts U+FFFD for bytes that aren't UTF-8, where the default would throw.
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace

template <class Record>
Record FromJson(std::string_view json) {
    const auto fail = [](const std::string& why) {
        throw std::runtime_error("The SDK's text is no " + Core::SimpleName<Record>() + ": " + why);
    };
    Record record;
    try {
        Read(Json::parse(json), record);
    } catch (const Json::parse_error& error) {
        // The library's own message can quote what was read last, so only the position is passed
        // on. Its parse_error is no std::runtime_error, so the next handler wouldn't catch it.
        fail("it breaks off at byte " + std::to_string(error.byte));
    } catch (const std::runtime_error& error) {
        // Passed on unchanged, so what Read throws must never contain a value.
        fail(error.what());
    }
    return record;
}

template <class Record>
std::string ToJson(const Record& record) {
    return Dump(Written(record));
}

std::string ToJson(const EventParameters& parameters) {
    // Each value goes in with the type it holds, so a number is written without quotes.
    Json json = Json::object();
    for (const auto& [name, parameter] : parameters)
        std::visit([&](const auto& value) { json[name] = value; }, parameter);
    return Dump(json);
}

std::string ToJson(const std::vector<int>& numbers) {
    Json json = Json::array();
    for (const int number : numbers) json.push_back(number);
    return Dump(json);
}

bool ParseBoolean(std::string_view text) {
    // Nothing is trimmed, so a blank before the word makes it throw.
    if (EqualsIgnoringCase(text, "true")) return true;
    if (EqualsIgnoringCase(text, "false")) return false;
    throw std::runtime_error("a text is neither true nor false");
}

// The bodies of the templates stand only here, so callers elsewhere link against these instances,
// and a further record to be read on its own needs a line. Those read only inside others, such as
// VersionInfo, need none.
template CustomConfig FromJson(std::string_view json);
template ORVAccountSession FromJson(std::string_view json);
template ORVThirdPartyAuthorizationProfile FromJson(std::string_view json);
template ORVAppConfig FromJson(std::string_view json);
template ORVUserProfile FromJson(std::string_view json);
template ORVRealNameVerification FromJson(std::string_view json);
template TranslateResult FromJson(std::string_view json);
template ORVAgreementSigningFile FromJson(std::string_view json);
template ORVAssignedAgreements FromJson(std::string_view json);
template BindFailedReason FromJson(std::string_view json);
template CheckAccountResult FromJson(std::string_view json);

// The same holds for writing: among records, ToJson links for these three only.
template std::string ToJson(const ORVThirdPartyAuthorizationProfile& profile);
template std::string ToJson(const TranslateResult& result);
template std::string ToJson(const ORVAssignedAgreements& agreements);

}  // namespace OrvSdk
