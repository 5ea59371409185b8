// Bytes as a text without line breaks.
#pragma once

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);  // fails on anything else
