#pragma once

// Whether a sound device has answered. Until then a film that waited for it would show no picture either.
bool soundIsHeard();
