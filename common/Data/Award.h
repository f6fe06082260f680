#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "common/Data/Codes.h"

namespace salient {

/// Something given or asked for. As text it is "type,id,num", and an award string joins such entries with "|".
struct Award {
    Constant::TYPETAB type{};
    int id = 0;  ///< The template id of the thing.
    int num = 0;

    bool operator==(const Award&) const = default;
};

/// An ingredient of a recipe. As text it is "id,num", and a material list joins such entries with "|".
struct Material {
    int id = 0;
    int num = 0;

    bool operator==(const Material&) const = default;
};

/// In all of these texts a missing or non-numeric field is 0.
namespace Tool {

/// The awards of an award string. Empty entries stand for nothing.
std::vector<Award> splitActivityAward(std::string_view awards);
/// One entry of an award string.
Award splitGoods1(std::string_view entry);
/// One entry of a stage's drop list, which has its count in the fourth field.
Award splitGoods(std::string_view entry);
/// The awards that a reply spreads over three lists; as many as the shortest has.
std::vector<Award> zipAwards(const std::vector<int>& types, const std::vector<int>& ids,
                             const std::vector<int>& counts);

/// The materials of a list. An empty entry, and so an empty list, gives a material with id 0.
std::vector<Material> splitEquipMaterials(std::string_view materials);

}  // namespace Tool
}  // namespace salient
