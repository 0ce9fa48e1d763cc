/*
 * Tells the outcomes of a spin apart; None is a loss.
 */
namespace Halden.Shops.SlotMachine;

public enum SlotsSpinStateEnum { None, Victory, Jackpot }
