/*
 * Checks templates from their text to the nodes they make. The fixture keeps parsed templates by
 * name: Add parses one and lets it use those added before, Make also instantiates it below a
 * common parent, and ErrorIn gathers the message, whether parsing returns it or instantiation logs
 * it. A used template therefore has to be added before its user. The tests at the end go through
 * real files in a temporary assets folder instead.
 */
#include "engine/scene/template.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/scene/template_test_parts.h"
#include "engine/scene/world.h"

namespace {

using namespace engine;
using namespace engine::example;

class TemplateTest : public testing::Test {
 protected:
  // Makes a template known under a name, for others to use. Returns what was wrong with it.
  std::string Add(const std::string& name, std::string_view text) {
    std::string error;
    // The right side runs first, so while a text is parsed its name still gives the earlier
    // template or none. A name that is not known gives null, which the parser reports as a
    // template that does not load.
    known[name] = Template::Parse(text, name, &error, [this](const std::string& used) {
      const auto found = known.find(used);
      return found == known.end() ? nullptr : found->second.get();
    });
    return error;
  }
  Node& Make(std::string_view text) {
    EXPECT_EQ(Add("screen", text), "");
    // EXPECT_EQ does not stop the test, so a template that failed to parse still gets here as
    // null. The exception then ends the test, as there is no node to return a reference to.
    Node* node = known["screen"] ? known["screen"]->Instantiate(&parent) : nullptr;
    if (!node) throw std::runtime_error("the template does not load");
    return *node;
  }
  // What is wrong with a template, be it found while reading it or while binding its references.
  std::string ErrorIn(std::string_view text) {
    std::string error = Add("screen", text);
    if (!error.empty()) return error;
    // Binding errors come only through the log. The listener writes to a local string, so it has
    // to be removed before this method returns, and each further line replaces the one before.
    const int listener = AddLogListener([&](LogLevel, std::string_view line) { error = line; });
    EXPECT_EQ(known["screen"]->Instantiate(&parent), nullptr);
    RemoveLogListener(listener);
    return error;
  }

  // The order counts: parent is made in the world, so the world has to be there first. On the way
  // out the templates go before the world does.
  World world;
  Node& parent = Node::Make("parent", &world.Persistent().Root());
  std::map<std::string, std::unique_ptr<Template>> known;
};

TEST_F(TemplateTest, FieldsOfEveryKindAreSet) {
  const Node& screen = Make(R"(
    <node>
      <Panel names="Good morning, Good night" points="1 2, 3" range="4 5" isWide="true"
             since="2026-12-22" rowTemplate="stats/row" enabled="false">
        <style Ink="#000000"/>
        <widths><item key="Right" value="7"/><item key="Left" value="9"/></widths>
        <tabs>
          <item key="Day" page="_day"/>
          <item key="Week" page="_week"><inner><item key="Hour" page="_day"/></inner></item>
        </tabs>
      </Panel>
      <node id="_week"/>
      <node id="_day"/>
      <node id="_startButton"><LoudPress volume="11"/><node id="_label"><Label/></node></node>
    </node>)");
  // Attributes and elements name fields without the underscore, so 'widths' reaches _widths.
  const Panel& panel = *screen.Get<Panel>();
  EXPECT_FALSE(panel.IsEnabled());
  EXPECT_EQ(panel.names, (std::vector<std::string>{"Good morning", "Good night"}));
  // Only the comma separates points, because a point holds a blank itself: "1 2, 3" is two items,
  // and the single number 3 fills both coordinates. The whole numbers of range are split at the
  // blank too.
  EXPECT_EQ(panel.points, (std::vector<Vec2>{{1, 2}, {3, 3}}));
  EXPECT_EQ(panel.range, (std::array{4, 5}));
  EXPECT_EQ(panel.isWide, true);
  EXPECT_EQ(panel.since, DateTime::FromParts(2026, 12, 22));
  EXPECT_EQ(panel.rowTemplate.ToText(), "stats/row");
  EXPECT_EQ(panel.style.Gap, (Vec2{3, 4})) << "the rest of a record stays as the component has it";
  EXPECT_EQ(panel.style.Ink, Color::FromRgb(0));
  EXPECT_EQ(panel._widths, (std::map<Side, int>{{Side::Left, 9}, {Side::Right, 7}}));
  ASSERT_EQ(panel.tabs.size(), 2u);
  EXPECT_EQ(panel.tabs[1].key, "Week");
  // The tabs stand before the nodes they name, so references can point forward. Children()[0] is
  // _week and Children()[1] is _day, also for the tab nested in another.
  EXPECT_EQ(panel.tabs[1].page, screen.Children()[0]);
  EXPECT_EQ(panel.tabs[1].inner.at(0).page, screen.Children()[1]);
  // The markup never mentions this field: it finds the node whose id equals the field's name. A
  // LoudPress will do where a Press is asked for.
  EXPECT_EQ(panel._startButton.Get(), screen.Children()[2]->Get<LoudPress>());
  EXPECT_EQ(screen.Children()[2]->Get<LoudPress>()->volume, 11);
}

TEST_F(TemplateTest, NodesStandWhereTheirAttributesSay) {
  parent.SetSize({200, 100});
  parent.SetPivot({0, 0});
  // The parent is 200 by 100 and Y goes up. With no attributes a node is 100 by 100 and centred,
  // so X is (200 - 100) / 2 = 50. The fill "10 20 30 40" insets left, top, right and bottom: the
  // width is 200 - 10 - 30 = 160, the height 100 - 20 - 40 = 40, and Y is the bottom inset, 40.
  // Where a side stretches, size is added to the parent's: -10 gives 190. The quarter turn swaps
  // 20 by 40 into 40 by 20 around the centre (100, 50).
  const struct {
    const char* Attributes;
    Rect Expected;  // in the parent
  } cases[]{
      {R"()", {50, 0, 100, 100}},
      {R"(fill="")", {0, 0, 200, 100}},
      {R"(fill="10 20 30 40" pivot="0 1")", {10, 40, 160, 40}},
      {R"(at="bottom" size="60 20" position="0 5")", {70, 5, 60, 20}},
      {R"(at="top-right" size="60 20" position="-4 -5")", {136, 75, 60, 20}},
      {R"(at="top-stretch" size="-10 20")", {5, 80, 190, 20}},
      {R"(at="left-stretch")", {0, 0, 100, 100}},
      {R"(anchors="0 0 0.5 1" size="0")", {0, 0, 100, 100}},
      {R"(size="20" scale="-1 2" position="30 0")", {120, 30, 20, 40}},
      {R"(size="20 40" rotation="90")", {80, 40, 40, 20}},
  };
  // WorldBounds counts from the world, the table from the parent's lower left corner, so the
  // corner is taken off each position.
  const Vec2 corner = parent.WorldBounds().Min();
  for (const auto& [attributes, expected] : cases) {
    const Rect bounds = Make("<node " + std::string(attributes) + "/>").WorldBounds();
    EXPECT_NEAR(bounds.X - corner.X, expected.X, 0.001) << attributes;
    EXPECT_NEAR(bounds.Y - corner.Y, expected.Y, 0.001) << attributes;
    EXPECT_NEAR(bounds.Width, expected.Width, 0.001) << attributes;
    EXPECT_NEAR(bounds.Height, expected.Height, 0.001) << attributes;
  }
}

TEST_F(TemplateTest, ReferencesAreSetBeforeAnythingIsCreated) {
  // The panel stands first, and is created first.
  const Node& screen = Make(R"(
    <node>
      <Panel/>
      <node id="_rows"/><node id="_rows"/>
      <node><node id="_startButton"><Press/><node id="_label"><Label/></node></node></node>
    </node>)");
  const Panel& panel = *screen.Get<Panel>();
  // Set in OnCreate, and true only if the button and that button's own label were both there by
  // then.
  EXPECT_TRUE(panel.HadItsReferences);
  // No node is called '_hint'. An optional reference stays empty then, where a plain one would be
  // an error.
  EXPECT_FALSE(panel._hint);
  // A list takes every node of that name, in the order they stand, so a repeated id is no error
  // here.
  EXPECT_EQ(panel._rows, (std::vector<Ref<Node>>{screen.Children()[0], screen.Children()[1]}));
}

TEST_F(TemplateTest, PartsOfAUsedTemplateArePrivate) {
  ASSERT_EQ(Add("button", ButtonText), "");
  ASSERT_EQ(Add("framed", R"(<node id="_frame"><use template="button"/></node>)"), "");
  // Each button finds its own label; the outer one that of its own file, though it comes last.
  const Node& screen = Make(R"(
    <node>
      <Press/>
      <use template="button" id="_first"/>
      <use template="framed" id="_second"/>
      <node id="_label"><Label text="outer"/></node>
    </node>)");
  EXPECT_EQ(screen.Get<Press>()->_label->text, "outer");
  for (const char* id : {"_first", "_second"}) {
    // In '_first' the Press is on the found node itself, since the id given to <use> replaces that
    // of the button's root. In '_second' it is one level below, inside the frame.
    const Press* press = screen.Find(id)->GetInChildren<Press>();
    EXPECT_TRUE(press->_label->Owner().IsBelow(press->Owner())) << id;
  }
  // Where nothing else has the name, a private part will do.
  EXPECT_EQ(Make(R"(<node><Press/><use template="button"/></node>)").Get<Press>()->_label->text,
            "Press me");
}

TEST_F(TemplateTest, WhatMayStayUnsetTakesNothingFromOthers) {
  // All have Selectable's kind of reference: optional, with a common name.
  ASSERT_EQ(Add("row", R"(
    <node>
      <Panel startButton="_own"/>
      <node id="_own"><Press label="_own"/><Label/></node>
    </node>)"),
            "");
  // The row has no _hint or _rows of its own. This template adds them inside its <use>, and the
  // row's Panel then finds them.
  ASSERT_EQ(Add("full", R"(
    <use template="row"><node id="_hint"><Label/></node><node id="_rows"/></use>)"),
            "");
  const Node& screen = Make(R"(
    <node>
      <Panel startButton="_own"/>
      <use template="full" id="full"/>
      <use template="row" id="empty"/>
      <use template="row" id="reaching"><Panel hint="_hint" rows="_rows"/></use>
    </node>)");
  // Counts one for each row and one for the hint, so 2 means that both were found and 0 that
  // neither was.
  const auto taken = [&](const Node& node) {
    const Panel& panel = *node.Get<Panel>();
    return panel._rows.size() + (panel._hint ? 1 : 0);
  };
  // The empty row stands beside a full one whose nodes have the right names, yet takes none of
  // them. Only the row that gives the names in its attributes may reach into another template.
  EXPECT_EQ(taken(*screen.Find("full")), 2u);
  EXPECT_EQ(taken(*screen.Find("empty")), 0u);
  EXPECT_EQ(taken(*screen.Find("reaching")), 2u) << "they are asked for by name";
}

// Otherwise a screen looks right, and its button does nothing.
TEST_F(TemplateTest, TheLogTellsWhatStaysUnsetThoughItMayBeMeant) {
  // The two nodes belong to 'row', so a Panel outside it does not take them unasked, and the log
  // should mention that.
  ASSERT_EQ(Add("row", "<node><node id='_hint'><Label/></node><node id='_rows'/></node>"), "");
  const auto logged = [&](const std::string& panel) {
    std::string log;
    const int listener =
        AddLogListener([&](LogLevel, std::string_view line) { log.append(line) += '\n'; });
    Make("<node><Press/><Label/>" + panel + "<use template='row'/></node></node>");
    RemoveLogListener(listener);
    return log;
  };
  const std::string start = "<node id='_label'><Label/><Press/><Panel startButton='_label'";
  const std::string end = "' belongs to a template within this one. Name it, or \"\" for none\n";
  EXPECT_EQ(logged(start + "/>"), "screen.xml:1: Panel._hint stays unset: node '_hint" + end +
                                      "screen.xml:1: Panel._rows stays unset: node '_rows" + end);
  // An empty name says that none is wanted, and a written name reaches the private node, so
  // nothing is left to tell.
  EXPECT_EQ(logged(start + " hint='' rows='_rows'/>"), "");
}

TEST_F(TemplateTest, AUsedTemplateIsChangedByWhoeverUsesIt) {
  ASSERT_EQ(Add("button", ButtonText), "");
  // Attributes change the root of the used template, component elements change or add components
  // there, and <set> reaches a node further down by its id.
  ASSERT_EQ(Add("loud", R"(
    <use template="button" size="100 20">
      <LoudPress volume="7"/>
      <set id="_label" active="false"><Label size="30"/><node id="_icon"/></set>
    </use>)"),
            "");
  const Node& button = Make(R"(<use template="loud" id="_play"><LoudPress label="_label"/></use>)");
  EXPECT_EQ(button.Id, "_play");
  EXPECT_EQ(button.Size(), (Vec2{100, 20}));
  // The two are the button's Press and the LoudPress that 'loud' adds. The second LoudPress
  // element only changes the one already there, so its volume stays 7.
  EXPECT_EQ(button.Components().size(), 2u);
  EXPECT_EQ(button.Get<LoudPress>()->volume, 7);
  const Node& label = *button.Find("_label");
  EXPECT_FALSE(label.IsActive());
  // The text still comes from the button, as 'loud' gives the label no more than a size.
  EXPECT_EQ(label.Get<Label>()->text, "Press me");
  EXPECT_EQ(label.Get<Label>()->size, 30);
  EXPECT_TRUE(label.Find("_icon"));

  // An attribute with a dot is a short form of <set>: the id, then a field of some component on
  // that node. It is applied last, so 8 wins over the 30 from 'loud'.
  const Node& stop = Make(R"(<use template="loud" _label.text="Stop" _label.size="8"/>)");
  EXPECT_EQ(stop.Find("_label")->Get<Label>()->text, "Stop");
  EXPECT_EQ(stop.Find("_label")->Get<Label>()->size, 8);
  // The original is as it was.
  EXPECT_EQ(Make(ButtonText).Find("_label")->Get<Label>()->size, 12);
}

TEST_F(TemplateTest, ErrorsSayWhatIsWrongAndWhere) {
  ASSERT_EQ(Add("button", ButtonText), "");
  const struct {
    const char* Text;
    const char* Expected;
  } cases[]{
      {"<node>\n<Label colour='#fff'/></node>", "screen.xml:2: Label has no field 'colour'"},
      {"<node><Label color='blu'/></node>", "screen.xml:1: Label.color: 'blu' is no Color"},
      {"<node><Label size='2e6'/></node>",
       "screen.xml:1: Label.size: '2e6' is no number that can be drawn"},
      {"<node size='9 2e6'/>", "screen.xml:1: size: '9 2e6' is no Vec2"},
      {"<node><Label size='1' size='2'/></node>", "screen.xml:1: 'size' is given twice"},
      {"<node><Lable/></node>", "screen.xml:1: there is no component 'Lable'"},
      {"<node><nod/></node>", "screen.xml:1: a template has no element <nod>"},
      {"<node>\n\n<node witdh='3'/></node>", "screen.xml:3: a node has no 'witdh'"},
      {"<node fill='' size='3'/>", "screen.xml:1: 'fill' and 'size' can't stand together"},
      {"<node>Play</node>", "screen.xml:1: a text can't stand here; write it as an attribute"},
      {"<node>\n</nod>", "screen.xml:2: Start-end tags mismatch"},
      {"<node/>\n<node/>", "screen.xml:2: there can be only one root"},
      {"", "screen.xml:1: No document element found"},
      {"<node><Panel>\n<widths><item key='Top' value='1'/></widths></Panel></node>",
       "screen.xml:2: 'Top' is no Side"},
      {"<node><Panel><widths>\n<item key='Left' value='1'/><item key='Left' value='2'/></widths>"
       "</Panel></node>",
       "screen.xml:1: a key is there twice"},
      {"<node><Panel range='1 2 3'/></node>",
       "screen.xml:1: Panel.range: another count than 3 is needed"},
      {"<node><Panel>\n<tabs><item pge='_day'/></tabs></Panel></node>",
       "screen.xml:2: Tab has no field 'pge'"},
      {"<use template='button'><set/></use>", "screen.xml:1: <set> needs an 'id'"},
      {"<node><use template='butt'/></node>", "screen.xml:1: template 'butt' does not load"},
      {"<use template='button'>\n<set id='_lable'/></use>",
       "screen.xml:2: there is no node '_lable' to set"},
      {"<use template='button' _lable.text='Play'/>",
       "screen.xml:1: there is no node '_lable' to set"},
      {"<use template='button' _label.txt='Play'/>",
       "screen.xml:1: nothing on '_label' has a field 'txt'"},
      {"<use template='button' _label.size='big'/>", "screen.xml:1: Label.size: 'big' is no number"},
      {"<use template='button' _label.size='1' _label.size='2'/>",
       "screen.xml:1: '_label.size' is given twice"},
      {"<node _label.text='Play'/>", "screen.xml:1: a node has no '_label.text'"},
      {"<node>\n<Press/></node>", "screen.xml:2: Press._label is unset: there is no node '_label'"},
      {"<node><Press/><node id='_label'/></node>",
       "screen.xml:1: Press._label is unset: node '_label' has no Label"},
      {"<node><Press/><node id='_label'/><use template='button'><Press "
       "label='_lable'/></use></node>",
       "button.xml:3: Press._label is unset: there is no node '_lable'"},
      {"<use template='button'><Panel hint='_hnt' startButton='_button'/></use>",
       "screen.xml:1: Panel._hint is unset: there is no node '_hnt'"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(ErrorIn(text), expected) << text;
}

TEST_F(TemplateTest, NothingIsMadeWhenAReferenceStaysUnset) {
  ASSERT_EQ(Add("screen", "<node><Press/><node/></node>"), "");
  // Counted before both attempts. The first fails because Press has no '_label', the second
  // because the root has no Press, and neither may leave a node behind.
  const int before = world.NodeCount();
  EXPECT_EQ(known["screen"]->Instantiate(&parent), nullptr);
  ASSERT_EQ(Add("screen", "<node><Label/></node>"), "");
  EXPECT_EQ(known["screen"]->Instantiate<Press>(&parent), nullptr);
  EXPECT_EQ(world.NodeCount(), before);
  EXPECT_NE(known["screen"]->Instantiate<Label>(&parent), nullptr);
}

TEST_F(TemplateTest, NoTemplateIsTooLargeToRefuse) {
  // Each holds ten of the one before: the fifth would have 11,111 nodes.
  ASSERT_EQ(Add("0", "<node/>"), "");
  std::string error;
  // Template i has one node and ten copies of the one before: 1, 11, 111, 1,111, then 11,111. The
  // limit lies between the last two, so i = 4 is refused and the loop ends there.
  for (int i = 1; i <= 5; ++i) {
    std::string text = "<node>";
    for (int k = 0; k < 10; ++k) text += "<use template='" + std::to_string(i - 1) + "'/>";
    error = Add(std::to_string(i), text + "</node>");
    EXPECT_EQ(error.empty(), i < 4) << i;
    if (!error.empty()) break;
  }
  EXPECT_EQ(error, "4.xml:1: too large, with the templates it uses");

  // The innermost node counts as a level, so the loop starts at 1 and nested(1) is that node
  // alone.
  const auto nested = [](int levels) {
    std::string text = "<node id='innermost'/>";
    for (int i = 1; i < levels; ++i) text = "<node>" + text + "</node>";
    return text;
  };
  EXPECT_EQ(Add("deep", nested(64)), "");
  EXPECT_EQ(ErrorIn(nested(65)), "screen.xml:1: nested too deeply");
  // The used template is 64 levels deep, which is allowed. The node added below its innermost
  // makes 65, so depth is counted across templates too.
  EXPECT_EQ(ErrorIn("<use template='deep'><set id='innermost'><node/></set></use>"),
            "screen.xml:1: nested too deeply, with the templates it uses");

  // Every reference would look at every node.
  std::string many = "<node>";
  // Each node has a Press that looks for a label: 1,500 references times about 1,500 nodes makes
  // some 2.25 million looks.
  for (int i = 0; i < 1500; ++i) many += "<node id='_label'><Label/><Press/></node>";
  EXPECT_EQ(ErrorIn(many + "</node>"), "screen.xml:1: too many references");
}

TEST_F(TemplateTest, ADownloadNamesItsOwnTemplates) {
  ASSERT_EQ(Add("row", "<node><Label text='from the package'/></node>"), "");
  const Node& screen = Make(
      "<node><Panel startButton='_b' rowTemplate='row'/><node id='_b'><Press label='_b'/><Label/>"
      "</node></node>");
  // The name was found through the function given to Parse, so the row is the one added above and
  // not a file in the assets.
  const Template* row = screen.Get<Panel>()->rowTemplate.Get();
  ASSERT_TRUE(row);
  EXPECT_EQ(row->Instantiate<Label>(&parent)->text, "from the package");
}

TEST_F(TemplateTest, TellsWhatKindOfScreenItIs) {
  ASSERT_EQ(Add("screen", "<node id='_label'><Label/><LoudPress/><node><Panel/></node></node>"),
            "");
  // Only components on the root are listed, in their order. LoudPress also answers for its base
  // Press, while the Panel sits on a child and does not count.
  EXPECT_EQ(known["screen"]->RootComponents(), (std::vector<std::string>{"Label", "LoudPress"}));
  EXPECT_TRUE(known["screen"]->HasRootComponent(typeid(Press)));
  EXPECT_FALSE(known["screen"]->HasRootComponent(typeid(Panel)));
}

// Templates in the assets, as files.
class TemplateFilesTest : public TemplateTest {
 protected:
  // By now the members are set, so 'usual' already holds the real folder. Templates read earlier
  // have to be forgotten, or a name could still give one of those.
  TemplateFilesTest() {
    Folders::Get().Assets = folder;
    Template::ForgetAll();
  }
  ~TemplateFilesTest() override {
    // The same in reverse, so that no later test gets a template read from this folder.
    Template::ForgetAll();
    Folders::Get().Assets = usual;
    std::filesystem::remove_all(folder);
  }
  void Write(const std::string& name, std::string_view text) {
    ASSERT_TRUE(WriteWhole(folder / name, text));
  }
  std::filesystem::path usual = Folders::Get().Assets;
  // The process id keeps test processes that run side by side out of each other's files.
  std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("templates-" + std::to_string(getpid()));
};

TEST_F(TemplateFilesTest, AreReadOnceAndUseEachOther) {
  Write("controls/button.xml", ButtonText);
  Write("menu.xml", "<node><use template='controls/button'/></node>");
  const Template* menu = Template::Named("menu");
  ASSERT_TRUE(menu);
  EXPECT_TRUE(menu->Instantiate<Press>(nullptr)) << "at the root, where no parent is named";
  // The same pointer shows that the second call did not read the file again. A changed file
  // therefore counts only after ForgetAll.
  EXPECT_EQ(Template::Named("menu"), menu);

  Write("menu.xml", "<node id='new'/>");
  Template::ForgetAll();
  EXPECT_EQ(Template::Named("menu")->Instantiate(&parent)->Id, "new");
  EXPECT_TRUE(menu->Instantiate(&parent)) << "somebody may still hold the old one";
}

TEST_F(TemplateFilesTest, ThatDoNotLoadAreNamedInTheLog) {
  Write("a.xml", "<node><use template='b'/></node>");
  Write("b.xml", "<node><use template='a'/></node>");
  std::string log;
  // The lines are gathered, not replaced, because their order matters here.
  const int listener = AddLogListener([&](LogLevel, std::string_view line) {
    log += line;
    log += '\n';
  });
  EXPECT_FALSE(Template::Named("a"));
  EXPECT_FALSE(Template::Named("../b"));
  RemoveLogListener(listener);
  // Loading a needs b, which needs a again while it is still being loaded. That innermost step is
  // logged first, then b fails for want of a, and a for want of b. The name that leads out of the
  // folder is reported as missing.
  EXPECT_EQ(log,
            "a.xml uses itself\n"
            "b.xml:1: template 'a' does not load\n"
            "a.xml:1: template 'b' does not load\n"
            "Template '../b' is missing\n");
}

}  // namespace
