#pragma once

#include "core/memory/RefCountedObject.h"
#include "engine/object/Component.h"

/// A scene for tries with pools carries it; it does nothing itself.
class ObjectPoolTest : public Engine::Component {};

// Two classes with pools of their own.
class TestClass1 : public Utility::MemoryManagement::RefCountedObject<TestClass1> {
public:
    using RefCountedObject::Allocate;
};
class TestClass2 : public Utility::MemoryManagement::RefCountedObject<TestClass2> {
public:
    using RefCountedObject::Allocate;
};
