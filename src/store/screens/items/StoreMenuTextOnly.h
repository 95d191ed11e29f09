/*
 * Declares the hint view that shows a plain text; the hint's dynamic type decides whether it
 * appears.
 */
#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "store/StoreMenuRequest.h"
#include "ui/binding/ViewContainer.h"

class LanguageSwitcher;

/// Says what a store of items is for.
class StoreMenuTextOnly : public Engine::Component, public IViewShell<std::shared_ptr<IStoreMenuHint>> {
public:
    void Refresh(const std::shared_ptr<IStoreMenuHint>& value) override;

private:
    Engine::Field<LanguageSwitcher> _content{this, "_content"};
};
