// Some levels come in two variants.
#pragma once

enum class LevelSegmentation { A, B };
