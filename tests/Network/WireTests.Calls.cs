/*
 * Checks the HTTP side of the protocol in one run: a player signs in, buys an offer for money and
 * gets a receipt. The test puts a device id and a language on disk, starts the game, and compares
 * the recorded request bodies with the constants here. For the replies it hands the recorded
 * requests to the server itself. Values that depend on the machine or the run are overwritten with
 * "any" before the comparison.
 */
using Engine;
using Halden.Net;
using Halden.Shops.Offers;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Http;

namespace Tests;

// What the account service is asked.
public sealed partial class WireTests
{
    /// <summary>
    /// The first "device_id" is the device's own after 117 rounds of SHA-256. "sig" is the MD5 of "device_id=" with that id,
    /// "guest_name=" with the name, and the client token of KinlaySettings.json, all in a row.
    /// </summary>
    const string signIn = """
        {
            "guest_name": "GuestUser", "device_id": "88acaa025ca34872fe4f51f5200bcce01d98e41c895b982c0ca98337b4f4d0c3",
            "sig": "90f3c6dd7ad51b1ae9f99949d6731cd1",
            "project": 1, "provider": 10, "platform": 8, "distr": 1, "version": "<version>", "client_type": "desktop", "us_version": "1.2.0",
            "locale": "ru_RU",
            "project_extra": {
                "device_id": "0123456789abcdef0123456789abcdef", "idfa": "unknown", "advertising_id": "unknown", "adjust_id": "unknown",
                "h_device_id": "F56468B5F26EE7CD01B5806CEFC7010AF71298DD93DAC6E7FC614B0EF5D4C4D5-wox",
                "h_idfa": "89B4E4BAAC33B7CDA84385A787D4CC99E0DB8D082AB771C1883367098F62F46A-tam",
                "h_advertising_id": "89B4E4BAAC33B7CDA84385A787D4CC99E0DB8D082AB771C1883367098F62F46A-ler",
                "h_adjust_id": "89B4E4BAAC33B7CDA84385A787D4CC99E0DB8D082AB771C1883367098F62F46A-qum",
                "device": "any", "client_version": "<version>", "screen_height": 1920, "screen_width": 1080, "os_version": "any",
                "screen_dpi": "any", "ram": "any", "total_ram": "any", "marlo_related": {"gdpr_accepted": 1}}}
        """;

    /// <summary>
    /// Belongs to the offer "hard_handful" that the test buys; the amount, the local price and the
    /// price tier all repeat its 0.99.
    /// </summary>
    const string payment = """
        {
            "amount": 0.99, "currency": "USD", "pay_service_id": 1, "data": {"product_id": "gems.0.99"},
            "payload": {
                "localprice": 0.99, "localcurrency": "USD", "product": "gems", "deferred_payment_id": 1,
                "stat_extra": {
                    "product_id/dict": "gems.0.99", "price_tier/dict": 0.99, "offer_id/dict": "hard_handful", "offer_uid/ui64": 0,
                    "adjust_id/s": "Unknown"}}}
        """;

    const string paymentReply = """
        {
            "transaction": {
                "id": 1, "currency": "USD", "amount": 0.99, "transaction_currency": "USD", "transaction_amount": 0.99, "usd_amount": 0.99,
                "ext_id": null},
            "provider_data": null, "application": null, "pay_service": {"id": 1}, "error": null}
        """;

    const string receiptReply = """
        {"transactionId": "any", "result": 1, "fake": false, "recoverable": false, "msg": null, "productId": "gems.0.99", "error": null}
        """;

    [Fact]
    public void The_account_service_reads_the_sign_in_and_the_payment_and_answers()
    {
        var folder = Directory.CreateTempSubdirectory("wire");
        var player = new PlayerFolder(Path.Combine(folder.FullName, "player"));
        // Both files must exist before EnterMenu, because the sign-in repeats them: this id as
        // "device_id" in "project_extra", and ru_RU as "locale".
        player.WriteText("device", "0123456789abcdef0123456789abcdef");
        player.WriteText("preferences.json", """{"l10n": "ru_RU"}""");
        using var game = SignedIn.EnterMenu(folder);
        game.OwnFolder = folder;
        // The result is not awaited; the Run that follows lets the game go on, so that the payment
        // request is on record when BodyOf looks for it.
        _ = game.App.Scope.Get<QvCommandServer>().SendCommandWithTransaction(new PurchaseOfferCommand("hard_handful", "hard"), default);
        game.Run(1);

        var signedIn = BodyOf("/v3/auth");
        string[] machine = ["device", "os_version", "screen_dpi", "ram", "total_ram"];
        // Setting Value changes a property, not the list of properties, so the loop may write
        // while it enumerates. A fact missing from the message is not added.
        foreach (var fact in signedIn["project_extra"]!.Children<JProperty>().Where(fact => machine.Contains(fact.Name))) fact.Value = "any";
        AssertSame(signIn, signedIn);
        AssertSame(payment, BodyOf("/api/payment/create"));
        // The server writes the replies with the records by which the client reads them.
        AssertSame(paymentReply, JObject.Parse(ReplyOf("/api/payment/create")));
        // The receipt is looked up only after this click and another run; its path ends in 1, the
        // transaction id in paymentReply.
        game.Click("payButton");
        game.Run(1);
        var receipt = (JObject)JArray.Parse(ReplyOf("/payment/update/1")).Single();
        receipt["transactionId"] = "any";
        AssertSame(receiptReply, receipt);

        JObject BodyOf(string path) => JObject.Parse(CallTo(path).Body!.AsText());
        string ReplyOf(string path) => game.Server!.Answer(CallTo(path)).Body!.AsText();
        // Single throws if a path was called twice or not at all, so a lookup also proves that
        // there was exactly one call so far.
        HttpRequest CallTo(string path) => game.Link.Calls.Single(call => call.Uri.AbsolutePath == path);
    }
}
