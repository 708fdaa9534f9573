/*
 * Places the pet's model and passes actions on to its animator. load() fetches a bundle, turns the
 * text in it into a template and hands that to SetChicken(), which swaps a copy in. Both raise the
 * counter latest, by which a load that has waited learns that something newer was asked for. act()
 * asks busy() first, so one action doesn't break into another.
 */
#include "shell/pet/scenery/pet_model.h"

#include "core/media/asset_bundle.h"
#include "core/tools/other_tool.h"
#include "engine/draw/animator.h"
#include "engine/draw/model.h"

namespace pet {

namespace {
constexpr const char* actions[] = {"Eat", "Play", "Wash"};

// A pet's bundle holds its template as a text of the bundle's name.
class BundledTemplate : public ContentSource {
public:
    static Ref<Object> load(const std::string& bundle) {
        auto source = std::make_shared<BundledTemplate>();
        source->path = "bundle/" + bundle;
        source->text = AssetBundleManager::GetInstance().SingLoadAB<std::string>(bundle);
        // A bundle without text ends here with an empty reference, which load() treats like a
        // failed download. Otherwise the source must be added before loadTemplate asks for its
        // path.
        if (source->text.empty()) return {};
        auto added = addContentSource(source);
        return loadTemplate(source->path);
    }

    std::optional<std::string> read(const std::string& file) override {
        // Answers for one file only: the bundle "hen" gives its text for "bundle/hen.template" and
        // nothing for other names.
        return file == path + ".template" ? std::optional(text) : std::nullopt;
    }

private:
    std::string path, text;
};
}  // namespace

void shadeAsCartoon(Object& object) {
    // Eyes and cheeks are painted on, and take no light.
    for (Ref<Model>& model : object.getAllBelow<Model>(true))
        if (model->material->shading != Shading::plain) model->material->shading = Shading::cartoon;
}

Task<bool> PetModel::load(std::string name) {
    // tolower is undefined for negative values, which a plain char can have, hence the cast.
    for (char& sign : name) sign = char(std::tolower(static_cast<unsigned char>(sign)));
    Ref<PetModel> self = this;
    int turn = ++latest;
    bool here = false;
    if (!name.empty()) here = co_await fetchBundle("PetPark", name, "宠物乐园鸡模型\n");
    // The component may have gone during the wait, so self is tested before latest is read. If a
    // second load began meanwhile, turn is 1 and latest 2: the first one places nothing, warns of
    // nothing and answers true.
    if (!self || turn != latest) co_return true;
    Ref<Object> model = here ? BundledTemplate::load(name) : Ref<Object>();
    if (model) SetChicken(model);
    else OtherTool::WarningTip("非常抱歉，小主人！核心资源走丢了\n芽芽邀请您请换个皮肤吧！");
    co_return bool(model);
}

void PetModel::SetChicken(Ref<Object> model) {
    // Makes loads that still wait give up, or they would replace this model later. A load that
    // calls this has passed its own check already.
    latest++;
    if (NowChick) destroy(NowChick);
    NowChick = copy(model, Ref<Object>(object()));
    NowChick->setOn(true);
    shadeAsCartoon(*NowChick);
}

bool PetModel::busy() const {
    Ref<Animator> animator = NowChick ? NowChick->get<Animator>() : Ref<Animator>();
    if (!animator) return false;
    // A trigger that is set but not yet taken up counts as well, since the state's name doesn't
    // tell of it yet. Without this a quick second tap would queue another action.
    bool begins =
        std::ranges::any_of(actions, [&](const char* action) { return animator->value(action) != 0; });
    return begins || (!animator->stateName().empty() && !animator->is("Wave"));
}

void PetModel::act(std::string trigger) {
    if (!NowChick || busy()) return;
    if (Ref<Animator> animator = NowChick->get<Animator>()) animator->trigger(std::move(trigger));
}

}  // namespace pet
