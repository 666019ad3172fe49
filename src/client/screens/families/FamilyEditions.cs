/*
 * Declares components without logic for the team and family windows, each with one public field
 * whose type ends in the same suffix, qe or dlm, as the component. The gift window has one of
 * either kind.
 */
namespace Client;

// What other editions paint differently in the windows of teams and families.
public class UITeam_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIFamily_dlm : Component { public UIImgHuanPi_dlm huanPi_Dlm; }
public class UIFamilyPanel_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIFamilyApply_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIFamilyGift_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIFamilyGift_dlm : Component { public UIImgHuanPi_dlm huanPi_Dlm; }
public class UIFamilyManorPanel_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIFamilyVideo_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
