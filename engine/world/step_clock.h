#pragma once

float sinceStep();  // seconds of game time that no physics step has covered yet
