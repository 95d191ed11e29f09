#pragma once

/// What a RequestWaitingObjectList keeps for a key. It is made without arguments and then given its key.
template <class TKey, class TDataSource>
class IRequestWaitingData {
public:
    virtual const TKey& DataKey() const = 0;
    virtual void SetDataKey(const TKey& key) = 0;
    /// Takes over what the server answered.
    virtual void Update(const TDataSource& dataSource) = 0;

protected:
    ~IRequestWaitingData() = default;
};
