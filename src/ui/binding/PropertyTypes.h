#pragma once

#include "core/types/EnumNames.h"

/// How scene data names the type of a value and what is done with it. The misspelled name of two types and the right
/// one of the third are those that the scene data uses.
namespace PropertyObserve {

NAMED_ENUM(PropertyType, None = 0, Int = 1, Long = 2, Float = 3, String = 4, Bool = 5, TimeSpan = 6, DateTime = 7,
           Vector3 = 8, Vector2 = 9, Color = 10, Quaternion = 11, ULong = 12, WorldMapPosition = 13);

NAMED_ENUM(IntHandleType, None = 0, ToText = 1, AddCommas = 2, KmbFormat = 3, RedHint = 4, BFormatOrAddCommans = 5);
NAMED_ENUM(LongHandleType, None = 0, ToText = 1, AddCommas = 2, KmbFormat = 3, BFormatOrAddCommans = 4);
NAMED_ENUM(ULongHandleType, None = 0, ToText = 1, AddCommas = 2, KmbFormat = 3, BFormatOrAddCommas = 4);
NAMED_ENUM(FloatHandleType, None = 0, ToText = 1, Floor = 2, Ceiling = 3, Round = 4, SliderPercentage = 5,
           ImageFillAmount = 6);
NAMED_ENUM(StringHandleType, None = 0, ToText = 1, AsImageSprite = 2);
NAMED_ENUM(BoolHandleType, None = 0, ToText = 1, ToToggle = 2, Visible = 3, IsInteractable = 4, IsPlayAudio = 5);
NAMED_ENUM(TimeSpanHandleType, None = 0, ToText = 1);
NAMED_ENUM(DateTimeHandleType, None = 0, ToText = 1);
NAMED_ENUM(Vector3HandleType, None = 0, ToLocalPosition = 1);
NAMED_ENUM(Vector2HandleType, None = 0, ToAnchorPosition = 1);
NAMED_ENUM(ColorHandleType, None = 0, ToImageColor = 1);
NAMED_ENUM(QuaternionHandleType, None = 0, ToLocalRotation = 1);
NAMED_ENUM(WorldMapPositionHandleType, None = 0, ToText = 1);

}  // namespace PropertyObserve
