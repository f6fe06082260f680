#pragma once

namespace salient {

/// Whether the line-up has room for another troop beside `fielded`. If not, a message box says when it will have.
bool hasLineUpRoom(int fielded);

}  // namespace salient
