/*
 * Registers the component and its OnClick as an operation.
 */
#include "ui/views/UIBackButton.h"

#include "engine/template/Operations.h"

ENGINE_COMPONENT(UIBackButton);
ENGINE_OPERATION(UIBackButton, OnClick);
