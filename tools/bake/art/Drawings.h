#pragma once

#include <memory>
#include <optional>
#include <string>

#include "tools/bake/Script.h"
#include "tools/bake/art/Paint.h"

namespace bake {

/// In points.
struct Size {
    double width = 0;
    double height = 0;
};

/// An order for a drawing.
struct Picture {
    std::string drawing;       ///< "file/id"
    std::optional<Size> size;  ///< The drawing's own when absent.
    Options parameters;
};

/// Plain SVG that stands on its own.
struct Svg {
    std::string text;
    Size size;
};

/// The drawings of art/**/*.svg.
class Drawings {
public:
    Drawings(const Sources& sources, const Palette& palette);
    ~Drawings();

    /// Fills in the parameters and the drawings used. Throws an error that names the line at fault. Safe on any thread.
    Svg expand(const Picture& picture) const;

private:
    struct Library;
    class Expansion;

    std::unique_ptr<Library> library_;
};

}  // namespace bake
