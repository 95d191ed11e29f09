#pragma once

#include <memory>
#include <vector>

#include "ui/binding/PropertyBindInfo.h"

/// Shows published values in widgets, as scene data says. The bindings work as long as the component lives, active or
/// not, so that a value may hide the very object that carries it.
class PropertysObserver : public Engine::Component {
public:
    Engine::FieldList<PropertyObserve::PropertyBindInfo> bindingInfos{this, "bindingInfos"};

    void OnCreated() override { Bind(); }
    void OnDestroyed() override { Unbind(); }
    /// The listeners write through the old bindings, which are gone.
    void OnFieldSet(std::string_view) override { Bind(); }

private:
    void Bind();
    void Unbind();

    std::vector<std::shared_ptr<CommonUtility::EventSystem::IPropertyListener>> _listeners;
};

/// The same for a single value.
class PropertyObserver : public Engine::Component {
public:
    Engine::Field<PropertyObserve::PropertyBindInfo> bindingInfo{this, "bindingInfo"};

    void OnCreated() override;
    void OnDestroyed() override;

private:
    std::shared_ptr<CommonUtility::EventSystem::IPropertyListener> _listener;
};
