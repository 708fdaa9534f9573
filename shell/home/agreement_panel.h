#pragma once
#include "core/media/url_loaders.h"
#include "engine/ui/text.h"

namespace home {

struct Agreement {
    std::string title;
    std::string name, url;  // of its download
};

// Shows one of the agreements. Login and settings each count and name them in a way of their own.
class AgreementPanel : public Component {
public:
    Ref<Text> TextTitle, TextPolicyAgreement;
    Ref<::LoadTxtUrl> LoadTxtUrl;

    void OpenPanel(int index);
    void ClosePanel();
    FIELDS(TextTitle, TextPolicyAgreement, LoadTxtUrl, OpenPanel, ClosePanel)

private:
    virtual Agreement agreement(int index) const = 0;
    Routine load(Agreement chosen);
    Routine loading;
};

}  // namespace home
