#pragma once

#include <algorithm>
#include <concepts>
#include <memory>
#include <utility>
#include <vector>

#include "net/queries/IRequestWaitingData.h"
#include "net/queries/RequestWaitingObject.h"

/// Remembers what the server answered to questions that are asked by a key, such as the profiles of players by name,
/// and knows the questions that still wait.
///
/// A subsystem sends the question and returns what Add gives. It passes the answer to Update, or calls Empty when the
/// server has nothing for the key. Beyond the given number of keys, the one that was added or answered longest ago is
/// forgotten; reading keeps nothing alive. Main thread only.
template <class TKey, class TData, class TDataSource>
class RequestWaitingObjectList {
public:
    using Request = RequestWaitingObject<TData>;

    explicit RequestWaitingObjectList(int maxCachedSize) : _maxCachedSize(std::size_t(maxCachedSize)) {
        static_assert(std::derived_from<TData, IRequestWaitingData<TKey, TDataSource>>);
    }

    /// All who ask before the answer share one request.
    Utility::MemoryManagement::Counted<Request> Add(const TKey& key) {
        auto entry = Find(key);
        if (entry == _allDataCache.end()) {
            auto data = std::make_shared<TData>();
            data->SetDataKey(key);
            if (!_allDataCache.empty() && _allDataCache.size() >= _maxCachedSize)
                _allDataCache.erase(_allDataCache.begin());
            entry = _allDataCache.insert(_allDataCache.end(), Entry{std::move(data), nullptr});
        }
        if (!entry->request || entry->request->IsDone()) entry->request = Request::Allocate(entry->data);
        return entry->request;
    }

    /// Drops the answer when the key is forgotten.
    void Update(const TKey& key, const TDataSource& dataSource) {
        const auto entry = Find(key);
        if (entry == _allDataCache.end()) return;
        entry->data->Update(dataSource);
        if (const auto request = std::exchange(entry->request, nullptr)) request->Update(entry->data);
        std::rotate(entry, entry + 1, _allDataCache.end());
    }

    /// Answers whether anything was known or asked.
    bool Empty(const TKey& key) {
        if (!IsEmpty(key)) _keyEmptyList.push_back(key);
        const auto entry = Find(key);
        if (entry == _allDataCache.end()) return false;
        if (entry->request) entry->request->Empty();
        _allDataCache.erase(entry);
        return true;
    }
    /// Whether the server ever had nothing for the key, until the empty keys are cleared.
    bool IsEmpty(const TKey& key) const { return std::ranges::count(_keyEmptyList, key) > 0; }

    /// Null when nothing was asked.
    std::shared_ptr<TData> Get(const TKey& key) const {
        const auto entry = std::ranges::find(_allDataCache, key, KeyOf);
        return entry == _allDataCache.end() ? nullptr : entry->data;
    }

    /// Forgets the key with its request, so that the next one asks afresh. Answers whether it was known.
    bool Remove(const TKey& key) {
        const auto entry = Find(key);
        if (entry == _allDataCache.end()) return false;
        _allDataCache.erase(entry);
        return true;
    }
    /// Forgets all that was answered. Whoever waits goes on waiting.
    void Clear() {
        std::erase_if(_allDataCache, [](const Entry& entry) { return !entry.request || entry.request->IsDone(); });
        ClearEmptyList();
    }
    void ClearEmptyList() { _keyEmptyList.clear(); }

private:
    struct Entry {
        std::shared_ptr<TData> data;
        Utility::MemoryManagement::Counted<Request> request;  ///< null once it is answered
    };

    static const TKey& KeyOf(const Entry& entry) { return entry.data->DataKey(); }
    auto Find(const TKey& key) { return std::ranges::find(_allDataCache, key, KeyOf); }

    const std::size_t _maxCachedSize;
    std::vector<TKey> _keyEmptyList;
    std::vector<Entry> _allDataCache;  ///< the one that was filled longest ago comes first
};
