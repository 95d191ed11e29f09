#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/artwork/Sketchbook.h"

namespace Engine {

class Runtime;

/// The sprites for which there is no picture file: `runtime.Service<Artwork>()`. Load them like any other; where a file
/// has the same path, the file wins.
///
/// - "Symbols/anchor": white, from the font of symbols.
/// - "Emoji/🪙".
/// - "Shapes/cruiser": from the content's "Artwork/Shapes.txt"; see Sketchbook.
/// - The icons that the content's "Artwork/Icons.txt" lists by pattern.
///
/// An unknown name in one of these folders gives a magenta square and one error. A broken line of the files is
/// logged and left out.
class Artwork {
public:
    explicit Artwork(Runtime& runtime);

    /// Null for a path outside the folders above. The extension does not matter.
    std::shared_ptr<Sprite> Find(std::string_view path);

    /// What is shown for a picture that is not there; logs an error when the name is new.
    const std::shared_ptr<PaintedSprite>& Missing(const std::string& name);
    /// Whether it shows as the magenta square.
    static bool IsMissing(const Sprite& sprite);

private:
    struct Icon {
        std::string pattern;
        bool adds;  ///< to the icon that another pattern gives
        Drawing drawing;
    };

    void ReadFiles();
    void ReadLines(const std::string& path, const std::function<void(std::string_view line)>& read);
    void ReadIcon(std::string_view line);
    std::optional<Drawing> IconFor(const std::string& name) const;

    Runtime& _runtime;
    Sketchbook _sketchbook;
    bool _hasRead = false;
    std::string _iconFolder;
    std::vector<Icon> _icons;
    std::map<std::string, std::shared_ptr<PaintedSprite>, std::less<>> _sprites, _missing;
};

}  // namespace Engine
