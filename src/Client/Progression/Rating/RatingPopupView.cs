using Engine;
using Halden.Ui;

namespace Halden.Progression.Rating;

[Template("rating_popup")]
public sealed class RatingPopupView() : ComingPopup("crown", "rating_title");
