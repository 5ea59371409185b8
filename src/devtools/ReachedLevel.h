// Makes the player one who has won the levels up to one, with three stars each, whether he had come further or not so
// far. What lies before that level is harvested and taken, what comes after it is still to come.
#pragma once

void ReachLevel(int level);
