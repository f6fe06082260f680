#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// Rain or snow that falls over the whole screen. Its parent must cover the screen.
class WeatherLayer : public Node {
public:
    /// The code of a `guanKaWeather` column: 2 is rain, 3 snow and 10 either of them. Any other shows nothing.
    explicit WeatherLayer(int weather);
};

}  // namespace salient
