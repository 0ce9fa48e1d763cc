/*
 * Selects, with a blocked file, the failure window's texts and sign.
 */
namespace Halden.Ui.Oops;

public enum OopsReasonEnum
{
    Default,
    Network,
    AlreadyConnection,
}
