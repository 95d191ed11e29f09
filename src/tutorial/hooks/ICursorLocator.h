#pragma once

#include <string>

/// The corner of its target in which the tutorial's pointing hand lies.
enum class eCursorDirection { TopRight, BottomRight, BottomLeft, TopLeft };
/// On which side of the hand its text stands.
enum class eCursorHintDirection { Right, Left, Follow };

/// A target of the tutorial that says itself how it is pointed at.
class ICursorLocator {
public:
    virtual eCursorDirection CursorDir() const = 0;
    virtual eCursorHintDirection CursorHintDir() const = 0;
    virtual std::string Hint() const = 0;  ///< the key of a text

protected:
    ~ICursorLocator() = default;
};
