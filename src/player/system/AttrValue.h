#pragma once

#include <cstdint>
#include <memory>
#include <type_traits>

#include "core/types/OrderedMap.h"
#include "events/properties/SubscribableField.h"

/// The player's attributes by their ids (AttributeType.h). A field stays the same object for as long as this does.
class AttrValue {
public:
    template <class T>
    using Field = CommonUtility::EventSystem::SubscribableField<T>;
    template <class T>
    using Dictionary = Core::OrderedMap<int, std::unique_ptr<Field<T>>>;

    /// Null unless the attribute is of this kind.
    template <class T>
    Field<T>* Find(int id) const {
        const auto found = DictionaryOf<T>(*this).find(id);
        return found == DictionaryOf<T>(*this).end() ? nullptr : found->second.get();
    }
    /// Made when it is not there yet, as before the tables are read.
    template <class T>
    Field<T>& At(int id) {
        auto& field = DictionaryOf<T>(*this)[id];
        if (!field) field = std::make_unique<Field<T>>();
        return *field;
    }

    /// Gives each row of the table its field.
    void AddTableRows();
    /// All become 0, and then those that have a base value get it.
    void Reset();
    /// Whole numbers round each change by itself, so that taking it back leaves no trace.
    void Add(int id, float value);

    Dictionary<float> AttibuteIdToFloatValueDic;
    Dictionary<std::int32_t> AttibuteIdToIntValueDic;
    Dictionary<std::int64_t> AttibuteIdToLongValueDic;

private:
    template <class T>
    static auto& DictionaryOf(auto& self) {
        if constexpr (std::is_same_v<T, float>)
            return self.AttibuteIdToFloatValueDic;
        else if constexpr (std::is_same_v<T, std::int32_t>)
            return self.AttibuteIdToIntValueDic;
        else
            return self.AttibuteIdToLongValueDic;
    }
};
