#pragma once

#include <memory>
#include <utility>

#include "core/memory/RefCountedObject.h"

/// One question to the server. Whoever asked holds it and may wait for the answer:
///
///     const auto request = playerSystem.RequestOtherPlayerInfo(name);
///     Show(*request->Info());
///     co_await request;
///     request->IsEmpty() ? ShowNobody() : Show(*request->Info());
///
/// A question that is dropped, such as when its key is forgotten, is never answered.
template <class TData>
class RequestWaitingObject final
    : public Utility::MemoryManagement::YieldableRefCountedObject<RequestWaitingObject<TData>> {
    using Base = Utility::MemoryManagement::YieldableRefCountedObject<RequestWaitingObject>;

public:
    using Data = std::shared_ptr<TData>;

    static Utility::MemoryManagement::Counted<RequestWaitingObject> Allocate(Data data) {
        auto request = Base::Allocate();
        request->Set(false, std::move(data), false);
        return request;
    }

    bool IsDone() const override { return _isDone; }
    /// What is known so far: the data of an earlier answer, or an object without any.
    const Data& Info() const { return _info; }
    /// The server has no data for the key.
    bool IsEmpty() const { return _isEmpty; }

    // The answer.
    void Update(Data data) { Set(true, std::move(data), false); }
    void Empty() { _isDone = _isEmpty = true; }

private:
    void Set(bool isDone, Data info, bool isEmpty) {
        _isDone = isDone;
        _info = std::move(info);
        _isEmpty = isEmpty;
    }

    bool _isDone = false;
    Data _info;
    bool _isEmpty = false;
};
