#include "shell/home/agreement_panel.h"

#include "shell/panels.h"

namespace home {

namespace {
constexpr float backToTop = 0.1f;
}

void AgreementPanel::OpenPanel(int index) {
    openPanel(object());
    if (!object().shown()) return;  // a scene that is opened without the host has no panels
    loading.stop();
    loading = load(agreement(index));
}

void AgreementPanel::ClosePanel() { closePanel(object()); }

Routine AgreementPanel::load(Agreement chosen) {
    TextTitle->text = chosen.title;
    TextPolicyAgreement->text.clear();
    LoadTxtUrl->forget();  // or a failure would bring another agreement under this title
    TextPolicyAgreement->text = co_await LoadTxtUrl->TxtLoading(chosen.name, chosen.url);
    co_await nextFrame();
    slideTo(TextPolicyAgreement->object(), {0, 0}, backToTop);
}

}  // namespace home
