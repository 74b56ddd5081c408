/*
 * Lists the members by whose names both classes go to and from JSON.
 */
#include "Framework/Common/Data/UpdateFileList.h"

MEMBERS(UpdateFileInfo, Object, relaPath, md5, size)
MEMBERS(UpdateFileList, SerializeJson, label, dict)
