/*
 * Keeps text keys in one place; the values are what a lookup needs, not words to show. The array
 * of tips is shared and its elements can be overwritten, so callers should only read it.
 */
namespace Halden.Common;

/// <summary>Keys of texts that several places show.</summary>
public static class LocalizationKeys
{
    public const string defaultDeckName = "deck_default_name";
    public const string ok = "general_btn_ok";
    public const string free = "general_price_free";
    public const string iosPermissionMessage = "iosPermissionMessage";
    public const string iosPermissionTitle = "iosPermissionTitle";
    public const string purchaseSuccessMsgTitle = "shop_popup_succeses_title";
    public const string purchaseSuccessMsgDesc = "shop_popup_succeses_description";

    /// <summary>The tips of the match search.</summary>
    public static readonly string[] tipsDict = ["tip_1", "tip_2", "tip_3", "tip_4", "tip_5", "tip_6"];
}
