{"errCode": 0, "errStr": "", "result": []}
