// The pages of the home screen, from left to right.
#pragma once

enum HomePage { SettingsPage, StorePage, MapPage, TeamPage, LeaderboardPage };
