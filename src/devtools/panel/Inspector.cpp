/*
 * Builds rows from what Inspect says about a name and keeps their values up to date. List makes
 * one row for each operation and each member, and from then on the rows work by themselves.
 * Writing into a member row sets the member, and a call runs the operation; both then refresh the
 * list around them, as either may have changed other values, too. An operation row can also stand
 * outside a list and find its operation by the path in its data.
 */
#include "devtools/panel/Inspector.h"

#include "devtools/panel/WonByTool.h"

DESCRIBE(MemberRow, title, field)
DESCRIBE(OperationRow, shows, asks, title, hint, answer, field, Call)
DESCRIBE(Inspector, shown, rows, memberRow, operationRow, Show, Refresh)

// --- members
void MemberRow::OnAwake() { field->Ended.Add(this, &MemberRow::Write); }
void MemberRow::Show(Inspected::Member what) {
  constexpr std::size_t longest = 200;  // of what can be written in one line
  member = std::move(what);
  bool isShort = member.value.size() <= longest;
  title->Text = member.name;
  // Cut at the last comma up to index 200, so that no element is shown by half. The field can't be
  // used then, as writing the shortened text back would lose the rest.
  field->Set(isShort ? member.value : member.value.substr(0, member.value.rfind(',', longest)) + " ...");
  field->IsUsable = member.canBeSet && isShort;
}
void MemberRow::Write(std::string text) {
  if (text == member.value || !field->IsUsable) return;
  if (text.empty()) return field->Set(member.value);  // it was only tapped
  try {
    // Two quotation marks stand for the empty text, since an empty field only brings the old value
    // back.
    NoteIfWonBy([&] { member.Set(text == R"("")" ? "" : text); });
  } catch (const std::exception& problem) {
    Log::Warning("{0}: {1}", member.path, problem.what());
  }
  object->GetInParents<Inspector>()->Refresh();
}

// --- operations
void OperationRow::OnStart() {
  if (shows.empty()) return;
  // For "Chest.AddCoins" this inspects "Chest" and then looks for the whole path among its
  // operations.
  auto all = Inspect(shows.substr(0, shows.find('.'))).operations;
  auto found = std::ranges::find(all, shows, &Inspected::Operation::path);
  if (found != all.end()) Show(*found);
  else Log::Error("there is no operation {0}", shows);
}
void OperationRow::Show(Inspected::Operation what) {
  operation = std::move(what);
  title->Text = operation.name;
  std::string words;
  for (auto& parameter : operation.parameters) words += (words.empty() ? "" : "; ") + parameter;
  hint->Text = asks.empty() ? words : asks;
  field->object->SetActive(!words.empty());
}
// A single argument is all that is written: a text with spaces needs no quotes, and nothing is no number.
static std::string ArgumentsIn(const std::string& text, std::size_t count) {
  // With one parameter, Big chest becomes 'Big chest' and an empty field becomes ''; a text with
  // an apostrophe gets double quotes. With another number of parameters, or a quote at its start,
  // the text stays as it is.
  if (count != 1 || text[0] == '"' || text[0] == '\'') return text;
  char quote = text.find('\'') == text.npos ? '\'' : '"';
  return quote + text + quote;
}
void OperationRow::Call() {
  try {
    Log::Info("{0} {1}", operation.path, field->Text);
    auto arguments = ArgumentsIn(field->Text, operation.parameters.size());
    answer->Text = NoteIfWonBy([&] { return operation.Call(arguments); });
    if (!answer->Text.empty()) Log::Info("{0}", answer->Text);
  } catch (const std::exception& problem) {
    answer->Text = problem.what();
    Log::Warning("{0}: {1}", operation.path, answer->Text);
  }
  answer->object->SetActive(!answer->Text.empty());
  if (auto list = object->GetInParents<Inspector>()) list->Refresh();
}

// --- the list
void Inspector::OnEnabled() {
  if (!shown.empty()) List();
}
void Inspector::Show(std::string name) {
  shown = std::move(name);
  List();
}
void Inspector::List() {
  if (listed == shown) return Refresh();
  auto all = Inspect(shown);
  // Set only when Inspect has come back: if it throws, the old rows stay and the next List tries
  // again.
  listed = shown;
  for (auto& row : rows->Children()) row->Destroy();
  for (auto& operation : all.operations) operationRow.Create<OperationRow>({}, rows)->Show(std::move(operation));
  for (auto& member : all.members) memberRow.Create<MemberRow>({}, rows)->Show(std::move(member));
}
void Inspector::Refresh() {
  auto members = Inspect(shown).members;
  auto places = rows->GetAllInChildren<MemberRow>();
  // Values find their rows by order alone; what is beyond the shorter of the two lists is left
  // out.
  for (std::size_t i = 0; i < std::min(members.size(), places.size()); ++i) places[i]->Show(std::move(members[i]));
}
