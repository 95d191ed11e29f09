#pragma once

#include <cstddef>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/template/Value.h"

namespace Core {

/// How a plain record travels: as a group of its fields, all of which the record names to a visitor.
///
///     struct Berth {
///         int depth = 0;
///
///         template <class Self, class Visit>
///         static void VisitFields(Self& berth, const Visit& visit) { visit("depth", berth.depth); }
///     };
///     template <>
///     struct Engine::Convert<Berth> : Core::ConvertFieldGroup<Berth> {};
template <class Record>
struct ConvertFieldGroup {
    static Engine::Value To(const Record& record) {
        Engine::Value::Map group;
        Record::VisitFields(record,
                            [&](const char* name, const auto& field) { group.emplace(name, Engine::ToValue(field)); });
        return Engine::Value(std::move(group));
    }
    /// Fields that the group leaves out keep their defaults.
    static Record From(const Engine::Value& value) {
        const auto* const group = value.As<Engine::Value::Map>();
        if (!group) throw Engine::WrongValue(value, Engine::ClassName(typeid(Record)));
        Record record;
        std::size_t known = 0;
        Record::VisitFields(record, [&](const char* name, auto& field) {
            const auto found = group->find(std::string_view(name));
            if (found == group->end()) return;
            field = Engine::FromValue<std::remove_cvref_t<decltype(field)>>(found->second);
            ++known;
        });
        if (known != group->size())
            throw Engine::WrongValue(Engine::ClassName(typeid(Record)) + " has a field that is unknown");
        return record;
    }
};

}  // namespace Core
