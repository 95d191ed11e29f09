#pragma once

#include <utility>

#include "events/bus/EventBase.h"

// Declares an event class: its fields, each with the type in parentheses, and the factory that takes them in this
// order.
//
//     /// Store goods were bought and used.
//     EVENT(OnBuyUseGoodsSuccess, (int)GoodsId, (int)Amount);
//
//     bus.SendEvent(OnBuyUseGoodsSuccess::Allocate(goodsId, amount));
//
// A field may bear the name of its type, which is then written in full: (::EquipInfo)EquipInfo.
#define EVENT(Class, ...) EVENT_MADE_BY(Allocate, Class, __VA_ARGS__)

/// The same with another name for the factory.
#define EVENT_MADE_BY(Factory, Class, ...) EVENT_CLASS(Factory, Class, __VA_ARGS__)

/// What the two above come down to; a test replaces them to meet every event of a header.
#define EVENT_CLASS(Factory, Class, ...)                                  \
    class Class : public ::CommonUtility::EventSystem::EventBase<Class> { \
    public:                                                               \
        EVENT_FIELDS(Factory, Class, __VA_ARGS__)                         \
    }

/// Only the fields and the factory, for a class that holds more. The factory is a template so that a file pays only for
/// those that it calls.
#define EVENT_FIELDS(Factory, Class, ...)                                                                   \
    EVENT_EACH(EVENT_FIELD, __VA_ARGS__)                                                                    \
    template <class = void>                                                                                 \
    static ::CommonUtility::EventSystem::Counted<Class> Factory(EVENT_EACH(EVENT_PARAMETER, __VA_ARGS__)) { \
        auto event = Class::EventBase::Allocate();                                                          \
        EVENT_EACH(EVENT_WRITE, __VA_ARGS__)                                                                \
        return event;                                                                                       \
    }

#define EVENT_FIELD(field, comma) EVENT_WHOLE field{};
#define EVENT_PARAMETER(field, comma) EVENT_WHOLE field comma
#define EVENT_WRITE(field, comma) event->EVENT_NAME field = std::move(EVENT_NAME field);

// Before a field these give `int GoodsId` and `GoodsId`.
#define EVENT_WHOLE(...) __VA_ARGS__
#define EVENT_NAME(...)

/// EVENT_EACH(M, a, b) is M(a, EVENT_COMMA) M(b, ), for up to 16 fields.
#define EVENT_EACH(M, ...) __VA_OPT__(EVENT_RESCAN(EVENT_NEXT(M, __VA_ARGS__)))
#define EVENT_NEXT(M, field, ...) \
    M(field, __VA_OPT__(EVENT_COMMA)) __VA_OPT__(EVENT_AGAIN EVENT_PARENTHESES(M, __VA_ARGS__))
#define EVENT_AGAIN() EVENT_NEXT
#define EVENT_PARENTHESES ()
#define EVENT_COMMA ,
#define EVENT_RESCAN(...) EVENT_RESCAN2(EVENT_RESCAN2(EVENT_RESCAN2(EVENT_RESCAN2(__VA_ARGS__))))
#define EVENT_RESCAN2(...) EVENT_RESCAN1(EVENT_RESCAN1(EVENT_RESCAN1(__VA_ARGS__)))
#define EVENT_RESCAN1(...) __VA_ARGS__
