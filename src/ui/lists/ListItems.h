#pragma once

#include "engine/ui/Text.h"

// The items of the developers' sample list.

class ListItemOne : public Engine::Component {
public:
    void Initialize(int index);

private:
    Engine::Field<Engine::Text> itemIndexText{this, "itemIndexText"};
};

class ListItemTwo : public Engine::Component {
public:
    /// A longer text makes a larger item.
    void Initialize(int index, int wordCound);

private:
    Engine::Field<Engine::Text> itemIndexText{this, "itemIndexText"};
    Engine::Field<Engine::Text> wordsText{this, "wordsText"};
};
