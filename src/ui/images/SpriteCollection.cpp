/*
 * Puts a sprite from a list into an image by its position; without an image the call does nothing.
 */
#include "ui/images/SpriteCollection.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SpriteCollection);

void SpriteCollection::ChangeSprite(int index, bool fit) {
    HOTFIX(ChangeSprite, index, fit);
    if (!MainImage || index < 0 || std::size_t(index) >= Sprites.Size()) return;
    MainImage->SetSprite(Sprites[std::size_t(index)]);
    if (fit) MainImage->SetNativeSize();
}
