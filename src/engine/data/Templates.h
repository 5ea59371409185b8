// Templates and scenes by their paths. Each file is read once, when its first object is made.
#pragma once
#include <string>
#include <string_view>
#include <vector>

struct ObjectPlan;

const ObjectPlan* PlanOf(std::string_view templatePath);  // none if there is no such template or it uses itself
std::string ScenePath(std::string_view address);          // "Map0": "map/scenes/Map0"; "" if there is none

void ReadTemplatesAgain();  // each at its next use
void ForgetSinglePlans();   // of scenes, and of templates that so far are only parts of others: megabytes
std::vector<std::string> DefinedTemplates();

// For tests: a template that lies in no file, until the test ends.
void DefineTemplate(std::string_view path, std::string_view json);
void ForgetDefinedTemplates();
