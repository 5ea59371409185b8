/*
 * Fills one row of a leaderboard from a record, its position and the type of board. Show sets
 * rank, name, level and stars alike for all boards, then lets the type choose the picture and the
 * second line. Styles, badges and portraits come from LeaderboardUi, and the record is left on the
 * row's data container at the end.
 */
#include "online/ranking/LeaderboardRowView.h"

#include "engine/Log.h"
#include "foundation/text/Currency.h"
#include "foundation/text/Trimmed.h"
#include "online/ranking/LeaderboardPlayerDataContainer.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/teams/TeamAvatarStorage.h"

DESCRIBE(LeaderboardPlayerDataContainer, Data)
DESCRIBE(LeaderboardRowView, backgroundDefault, backgroundOwner, topThreeBadgeImage, rankText, usernameText,
         teamIconImage, teamParent, teamUserRoleBadgeImage, teamText, levelParent, levelLabel, levelText, starsParent,
         starsBackground, starsText, popoverParent, popoverButton)

static void LogForEmptyTeamNameBug(const TumbixLeaderboardRecord& entry) {
  // Called only for players who are in a team, where a blank name is unexpected; the whole record
  // is logged with it.
  if (!IsBlank(entry.TeamName)) return;
  Log::Warning("entry.TeamName is {0}! JSON:\n{1}", entry.TeamName.empty() ? "empty" : "whitespace", ToJson(entry));
}

void LeaderboardRowView::Show(const TumbixLeaderboardRecord& record, int index, LeaderboardType type) {
  // Index 0 is rank 1, so indexes 0 to 2 show a badge and index 3 is the first to show its number,
  // 4.
  const int rank = index + 1;
  bool isTeam = type == LeaderboardType::Teams, isMember = type == LeaderboardType::TeamPlayers;
  SetStyle(LeaderboardUi::GetRowStyleFor(rank, LeaderboardUi::IsOwner(record, type)));
  topThreeBadgeImage->Sprite = LeaderboardUi::RankToBadge(rank);
  topThreeBadgeImage->object->SetActive(LeaderboardUi::IsInFirstThree(rank));
  rankText->object->SetActive(!LeaderboardUi::IsInFirstThree(rank));
  rankText->Text = std::to_string(rank);
  usernameText->Text = record.Username;
  levelText->Text = std::to_string(record.Level());
  levelParent->SetActive(!isTeam);
  starsText->Text = CurrencyText(record.Stars());
  starsParent->SetActive(isTeam || type == LeaderboardType::Players);
  teamIconImage->object->SetActive(!isMember);  // its place stays free beside who has no team

  auto emblem = TeamAvatarStorage::Instance().Item(record.TeamAvatarIndex);
  bool isInTeam = IsTeamMember(record.Role);  // not if he has only asked to join it
  switch (type) {
    case LeaderboardType::Players:
      // An empty sprite hides the picture, so a player without a team shows no emblem, whatever
      // index his record holds.
      SetPicture(isInTeam ? emblem : Sprite());
      SetSecondLine(isInTeam ? record.TeamName : "");
      if (isInTeam) LogForEmptyTeamNameBug(record);
      break;
    case LeaderboardType::Teams:
      SetPicture(emblem);
      SetSecondLine("");
      break;
    case LeaderboardType::Friends:
      SetPicture(LeaderboardUi::PortraitOf(record.OwnerId));
      SetSecondLine("");
      break;
    case LeaderboardType::TeamPlayers:
      auto role = LeaderboardUi::RoleToText(record.Role);
      // A role without a text gives "", which hides the second line.
      SetSecondLine(role ? Texts::Get(role.ToText()) : "", LeaderboardUi::RoleToBadge(record.Role));
      break;
  }

  auto mine = NakamaTeamManager::CurrentUserRole();
  // The popover belongs to the team's own list, and only to a player whose role lets him update
  // the team.
  popoverParent->SetActive(isMember && CanUpdateTeam(mine));
  // The button needs a role above that of the member shown, so equals can't act on each other.
  popoverButton->SetActive(IsAbove(mine, record.Role));
  Get<LeaderboardPlayerDataContainer>()->Data = record;
}

void LeaderboardRowView::SetStyle(const LeaderboardRowStyle& style) {
  backgroundOwner->SetActive(style.usePlayerBar);
  backgroundDefault->SetActive(!style.usePlayerBar);
  starsBackground->Color = style.starsBackColor;
  rankText->Color = style.rankColor;
  rankText->Outline = style.rankOutline;
  for (auto& text : {usernameText, levelText}) text->Color = style.textColor;
  for (auto& text : {teamText, levelLabel}) text->Color = style.smallTextColor;
}
// Disables only the picture and not its object, which is what keeps its place free in the row.
void LeaderboardRowView::SetPicture(Sprite sprite) {
  teamIconImage->Sprite = sprite;
  teamIconImage->SetEnabled(bool(sprite));
}
// Without a badge argument the badge is hidden, which also clears what an earlier record left.
// Blank text hides the whole line.
void LeaderboardRowView::SetSecondLine(const std::string& text, Sprite badge) {
  teamText->Text = text;
  teamUserRoleBadgeImage->Sprite = badge;
  teamUserRoleBadgeImage->object->SetActive(bool(badge));
  teamParent->SetActive(!IsBlank(text));
}
