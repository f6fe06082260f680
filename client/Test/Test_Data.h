#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// Checks the template database against what battles rely on, and logs what breaks it. Entering the screen runs the
/// checks of troops and of their advance stages. Each check returns how many errors it has counted.
class Test_Data : public Layer {
public:
    int TestSoldierTemp();
    int TestSkillTemp();
    int TestSoldierJieDuanFusion();
    /// A check of skills without any rule yet.
    int Check();

protected:
    void onEnter() override;
};

}  // namespace salient
