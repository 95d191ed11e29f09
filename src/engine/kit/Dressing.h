#pragma once

namespace Engine::Kit {

class Binding;
class Theme;
struct Element;

/// Gives the element's object what is seen of it, and the look of its widget in every state. The classes that lines and
/// fields ask for are attached by then, and the elements above are dressed.
void Dress(const Element& element, const Theme& theme, Binding& binding);

}  // namespace Engine::Kit
