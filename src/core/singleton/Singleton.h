#pragma once

#include <string>
#include <vector>

#include "core/singleton/CoreScriptLib.h"
#include "core/types/TypeName.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"

/// What the singletons of all classes share.
class SingletonBase : public Engine::Component {
protected:
    static constexpr const char* SingletonUseKey = "Singleton Use";
    /// The object under which all singletons outlive scene loads; made on first need.
    static Engine::SceneObject& UseRootSceneObject();

    /// Names the object after the class and moves it below the root.
    void Settle(const std::string& className);
};

/// A service that exists once: `class TimeManager : public Singleton<TimeManager>`. Main thread only.
///
/// The instance comes with a scene or is made when it is first asked for. It outlives scene loads; once it is
/// destroyed, the next call makes a new one. A second component of the class removes its own scene object.
template <class T>
class Singleton : public SingletonBase {
public:
    /// Null without a running engine; while the engine ends, the instance if there is one.
    static T* Instance() {
        if (T* const present = s_instance) return present;
        const Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull();
        return runtime && runtime->IsRunning() ? FindOrMake() : nullptr;
    }

    void OnCreated() final {
        if (s_instance && s_instance != this) {
            GetObject().Destroy();
            return;
        }
        Become(static_cast<T*>(this));
        Initialize();
        OnAwake();
    }
    /// Overrides call the base.
    void OnDestroyed() override {
        if (s_instance != this) return;
        OnSingletonDestroy();
        s_instance = nullptr;
    }

protected:
    /// Runs once for an instance that a scene brings and twice for one that is made on demand, so doing it again must
    /// be harmless.
    virtual void OnSingletonInitialize() {}
    /// Runs once, after the first OnSingletonInitialize.
    virtual void OnAwake() {}
    virtual void OnSingletonDestroy() {}

private:
    static void Become(T* instance) { s_instance = Engine::Ref<T>::Lasting(instance); }

    static T* FindOrMake() {
        std::vector<T*> found = Engine::Runtime::Current().GetScenes().FindAll<T>();
        std::erase_if(found, [](T* candidate) { return candidate->IsEnding() || candidate->GetObject().IsEnding(); });
        if (!found.empty()) {
            Become(found.front());
            return found.front();
        }
        Engine::SceneObject& object = Engine::SceneObject::Create({}, &UseRootSceneObject());
        T& made = CoreScriptLib::AddCoreScriptComponent<T>(object);
        Become(&made);
        static_cast<Singleton&>(made).Initialize();
        return &made;
    }

    void Initialize() {
        Settle(Core::SimpleName<T>());
        OnSingletonInitialize();
    }

    /// Reads as empty in the next runtime, since the instance ends with its own.
    static inline Engine::Ref<T> s_instance;
};
