// Points that play is worth.
#pragma once

struct ScoresEditorClass {
  int version = 0;
  int singleScore = 0;                                             // a popped ball
  int rocket = 0, bomb = 0, disco = 0;                             // a special ball that goes off
  int rocketRocketCoef = 0, bombBombCoef = 0, bombRocketCoef = 0;  // times that, for two that have merged
  int discoRocketCoef = 0, discoBombCoef = 0, discoDiscoCoef = 0, discoDiscoOtherSpecialBallsCoef = 0;
  int normalCollect = 0, lineCollect = 0, coloredCollect = 0, underCollect = 0, reapingCollect = 0;  // goals
  int lockScore = 0;                                                                                 // an opened lock
  int remainingMove = 0;  // a move left at the end
  int openCloseCollect = 0, boulderCollect = 0;
  int colorConvertObstacle = 0;
};
