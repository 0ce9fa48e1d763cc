/*
 * Carries no data; it makes an open SurvivalPopupPresenter read its region's state again.
 */
namespace Halden.Pve;

public sealed class OnSurvivalSyncEnded;
