#pragma once

#include <memory>
#include <string>

/// What a place is producing at the moment.
class IProductInfo {
public:
    virtual ~IProductInfo() = default;

    virtual int Level() const = 0;
    virtual int Amount() const = 0;
    /// The key of the text that says how far it is.
    virtual std::string State() const = 0;
    /// A row of the icon table.
    virtual int TypeIconResourceId() const = 0;
    /// Of the timed job.
    virtual int ScheduleId() const = 0;
};

/// Shows what a place is producing.
class IProductDisplayer {
public:
    /// Null when nothing is produced.
    virtual void RefreshView(std::shared_ptr<IProductInfo> info) = 0;

protected:
    ~IProductDisplayer() = default;
};
